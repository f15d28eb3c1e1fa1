import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { constructPayloadForSwitchToChannelLogs, switchToChannel } from '../../../model/channels';
import type { BoxCodeset } from '../../../model/channels';
import type { IrSignal } from '../../../model/infrared';
import { applianceIdOf, reminderOf } from '../../../model/programmes';
import type { GuideBox, ProgrammeSlot } from '../../../model/programmes';
import { Platform } from '../../../native/platform';
import { AnalyticsService } from '../../../services/analytics.service';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import { answerOf } from './answer';

export interface TunableBox extends GuideBox {
  /** Missing when the box's remote can't be had. */
  STBRemote?: readonly BoxCodeset[] | null;
}

interface Wish {
  slot?: ProgrammeSlot;
  /** Dialled as it is, whatever the channel's own number. */
  typedNumber?: string;
  /** The programme to log without a slot. */
  programme?: string;
  /** The channel to log if it isn't the one that is asked for; `false` logs nothing. */
  logged?: string | null | false;
  /** Told before the user is asked for a number. */
  asking?: () => void;
}

/** What the guide's screens do with the set-top box and with the user's marks. */
@Injectable({ providedIn: 'root' })
export class BoxActions {
  private readonly alerts = inject(AlertService);
  private readonly analytics = inject(AnalyticsService);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly platform = inject(Platform);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);

  /** Asks for the channel's number if the provider has none. True once the box was told. */
  async switchToChannel(box: TunableBox, channel: string | null, wish: Wish = {}): Promise<boolean> {
    const { slot, typedNumber, logged = channel, asking } = wish;
    const command = this.commandFor(box, channel, typedNumber);
    if (!command) return false;
    if (command === 'NO CHANNEL') {
      asking?.();
      const number = await this.askForNumber(box, channel, 'switchTo');
      if (!number) return false;
      const told = this.switchToChannel(box, null, { typedNumber: number, logged: wish.logged });
      if (channel && box.stb_provider_id)
        this.data.postSubmitChannelNumber({
          channel_id: channel,
          channel_no: number,
          provider_id: box.stb_provider_id,
        });
      void this.toasts.bottomToast_Short(this.text('switching', { number }));
      return told;
    }
    const programme = slot ? (slot.mainprogramid ?? slot.programid) : wish.programme;
    const provider = box.stb_provider_id ?? '';
    const record =
      logged === false
        ? undefined
        : constructPayloadForSwitchToChannelLogs(this.platform, provider, logged, programme);
    const told = await this.showing(slot, (ok, err) =>
      this.data.postSwitchToChannel(command, record, () => ok(true), err),
    );
    if (told && slot)
      void this.toasts.topToast_Short(this.text('playing', { name: slot.program?.name ?? '' }));
    return !!told;
  }

  /** Whether the backend took the reminder; nothing if it wasn't asked or didn't answer. */
  async setReminder(box: TunableBox, slot: ProgrammeSlot, wish: Wish = {}): Promise<boolean | undefined> {
    const command = this.commandFor(box, slot.channelid, wish.typedNumber);
    if (!command) return undefined;
    if (command === 'NO CHANNEL') {
      wish.asking?.();
      const typedNumber = await this.askForNumber(box, slot.channelid, 'setReminder');
      return typedNumber ? this.setReminder(box, slot, { typedNumber }) : undefined;
    }
    const reminder = reminderOf(slot, box, command) as IrSignal & { programname: string };
    const answer = await this.showing<{ status: number; message?: string }>(slot, (ok, err) =>
      this.data.postSetReminder(reminder, ok as (answer: unknown) => void, err),
    );
    if (!answer) return undefined;
    if (answer.status === 0) void this.toasts.bottomToast_Short(answer.message ?? '');
    else this.analytics.trackEvent('epg', 'set reminder', 'NA');
    return answer.status !== 0;
  }

  /** True once the reminder is gone. */
  async unsetReminder(slot: ProgrammeSlot): Promise<boolean> {
    const { programid } = slot;
    const done = await this.showing(slot, (ok, err) =>
      this.data.postUnsetReminder({ programid }, () => ok(true), err),
    );
    return !!done;
  }

  private async showing<Answer>(
    slot: ProgrammeSlot | undefined,
    call: (ok: (answer: Answer) => void, err: () => void) => void,
  ) {
    if (slot) slot.show_loader = true;
    const answer = await answerOf(call);
    if (slot) slot.show_loader = false;
    return answer;
  }

  /** Tells the user if the box has none. */
  hasRemote({ STBRemote }: TunableBox): boolean {
    if (STBRemote?.[0]) return true;
    void this.alerts.showAlert(this.text('cannotChange'), this.text('notify'));
    return false;
  }

  private commandFor(box: TunableBox, channel: string | null, typedNumber?: string) {
    if (!this.hasRemote(box)) return undefined;
    const dialling = {
      paired_ud: box.sb_id,
      device: box.device_id,
      codesets: box.STBRemote!,
      ir_app: applianceIdOf(box),
    };
    return switchToChannel(channel, box.channel_meta, box.provider_map, dialling, typedNumber);
  }

  /** Nothing if the user gave up or typed what can't be dialled. */
  private async askForNumber(box: GuideBox, channel: string | null, button: string) {
    const known = box.stb_provider_id && channel;
    const value = known ? this.local.getLocalChannelNumbers(box.stb_provider_id!, channel) : '';
    const placeholder = this.text('channelNumber');
    const typed = await new Promise<string | undefined>(
      (answer) =>
        void this.alerts.showPrompt(
          this.translate.instant('common.sorry'),
          this.text('channelNotPresent'),
          [{ name: 'channelno', placeholder, value, attributes: { inputmode: 'numeric' } }],
          this.translate.instant('common.cancel'),
          () => answer(undefined),
          this.text(button),
          ({ channelno }) => answer(channelno.trim()),
        ),
    );
    if (typed === undefined || /^0*[1-9]\d*$/.test(typed)) return typed;
    void this.toasts.bottomToast_Short(this.text('invalidNumber'));
    return undefined;
  }

  private text = (key: string, values?: object): string =>
    this.translate.instant(`EpgMainPage.${key}`, values);
}

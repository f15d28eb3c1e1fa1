import { Injectable, inject } from '@angular/core';
import { NavigationService } from '../../../core/navigation.service';
import { getTransition } from '../../../core/transitions';
import { constructPayloadForSwitchToChannelLogs, switchToChannel } from '../../../model/channels';
import type { BoxCodeset } from '../../../model/channels';
import type { IrSignal } from '../../../model/infrared';
import { applianceIdOf, reminderOf } from '../../../model/programmes';
import type { GuideBox, ProgrammeSlot, Reminder } from '../../../model/programmes';
import { transition_pages } from '../../../model/tables/common';
import { Platform } from '../../../native/platform';
import { AnalyticsService } from '../../../services/analytics.service';
import { answerOf } from '../../../services/data/call-table';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { textsOf } from '../../../services/texts';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';

/** Who opens a programme from its notification knows only which airing it is. */
export type Reminded = Partial<Omit<Reminder, 'upid'>> & { upid?: { _id: string } };

export interface TunableBox extends GuideBox {
  /** Missing until they were read, `null` for a box without any. */
  STBRemote?: readonly BoxCodeset[] | null;
  /** Gives what was still to be read of the box when it was handed over. */
  ready?: () => Promise<Partial<TunableBox>>;
  /** All screens of the guide share one list. */
  reminders?: Reminded[];
}

/** With the screen that asks: what waits for the box ends with it. */
type AskedBox = TunableBox & { screen: { readonly isOpen: boolean } };

type Busy = Pick<ProgrammeSlot, 'show_loader'>;

interface Wish {
  slot?: ProgrammeSlot;
  /** What shows that it is under way: the programme, unless it is something else. */
  shown?: Busy;
  /** Dialled as it is, whatever the channel's own number. */
  typedNumber?: string;
  /** The programme to log without a slot. */
  programme?: string;
  /** The channel to log if it isn't the one that is asked for; `false` logs nothing. */
  logged?: string | null | false;
  /** Told before the user is asked for a number. */
  asking?: () => void;
}

/** In ms. */
const DOUBLE_TAP = 350;

/** What the guide's screens do with the set-top box and with the user's marks. */
@Injectable({ providedIn: 'root' })
export class BoxActions {
  private readonly alerts = inject(AlertService);
  private readonly analytics = inject(AnalyticsService);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);
  private readonly platform = inject(Platform);
  private readonly toasts = inject(ToastService);
  private readonly text = textsOf('EpgMainPage');
  /** What boxes are being tuned to. */
  private readonly underWay = new Set<string>();

  /**
   * Asks for the channel's number if the provider has none. True once the box was told. A second tap for the same
   * channel does nothing: the box would hear one long number.
   */
  async switchToChannel(box: AskedBox, channel: string | null, wish: Wish = {}): Promise<boolean> {
    const wanted = `${box.device_id} ${wish.typedNumber ?? channel}`;
    if (this.underWay.has(wanted)) return false;
    this.underWay.add(wanted);
    const hasPassed = new Promise((pass) => setTimeout(pass, DOUBLE_TAP));
    try {
      return await this.tune(box, channel, wish);
    } finally {
      // The answer can come between the two halves of a double tap.
      void hasPassed.then(() => this.underWay.delete(wanted));
    }
  }

  private async tune(box: AskedBox, channel: string | null, wish: Wish): Promise<boolean> {
    const { slot, shown = slot, typedNumber, logged = channel, asking } = wish;
    await this.complete(box, shown);
    if (!box.screen.isOpen) return false;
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
    const told = await this.showing(
      shown,
      answerOf((ok, err) => this.data.postSwitchToChannel(command, record, ok, err)),
    );
    if (told === undefined) return false;
    if (slot) void this.toasts.topToast_Short(this.text('playing', { name: slot.program?.name ?? '' }));
    return true;
  }

  /** Whether the backend took the reminder; nothing if it wasn't asked or didn't answer. */
  async setReminder(box: AskedBox, slot: ProgrammeSlot, wish: Wish = {}): Promise<boolean | undefined> {
    await this.complete(box, slot);
    if (!box.screen.isOpen) return undefined;
    const command = this.commandFor(box, slot.channelid, wish.typedNumber);
    if (!command) return undefined;
    if (command === 'NO CHANNEL') {
      wish.asking?.();
      const typedNumber = await this.askForNumber(box, slot.channelid, 'setReminder');
      return typedNumber ? this.setReminder(box, slot, { typedNumber }) : undefined;
    }
    const reminder = reminderOf(slot, box, command) as IrSignal & { programname: string };
    const answer = await this.showing(
      slot,
      answerOf<{ status: number; message?: string }>((ok, err) =>
        this.data.postSetReminder(reminder, ok as (answer: unknown) => void, err),
      ),
    );
    if (!answer) return undefined;
    if (answer.status === 0) {
      void this.toasts.bottomToast_Short(answer.message ?? '');
      return false;
    }
    this.analytics.trackEvent('epg', 'set reminder', 'NA');
    if (!box.reminders?.some(({ upid }) => upid?._id === slot._id))
      box.reminders?.push({ _id: slot._id, upid: slot });
    return true;
  }

  async unsetReminder({ reminders = [] }: TunableBox, slot: ProgrammeSlot): Promise<void> {
    const { programid } = slot;
    const done = await this.showing(
      slot,
      answerOf((ok, err) => this.data.postUnsetReminder({ programid }, ok, err)),
    );
    if (done === undefined) return;
    const others = reminders.filter(({ upid }) => upid?._id !== slot._id);
    reminders.splice(0, reminders.length, ...others);
  }

  /** Resolves once they are closed. Without `upid`, the airing, they are those of the programme alone. */
  openDetails(box: TunableBox, { _id, programid, program }: ProgrammeSlot, upid = _id) {
    const inputs = { ...box, upid, programid, mainprogramid: program?.mainprogramid };
    return this.navigation.open(
      'ProgramDetailsPage',
      inputs,
      getTransition(transition_pages.PROGRAM_DETAILS),
    );
  }

  private async showing<Answer>(shown: Busy | undefined, answer: Promise<Answer>): Promise<Answer> {
    if (shown) shown.show_loader = true;
    try {
      return await answer;
    } finally {
      if (shown) shown.show_loader = false;
    }
  }

  /** Waits for what is still being read. */
  private async complete(box: TunableBox, shown: Busy | undefined) {
    if (box.ready) Object.assign(box, await this.showing(shown, box.ready()));
  }

  /** Tells the user if the box has none. */
  hasRemote({ STBRemote, ready }: TunableBox): boolean {
    if (STBRemote?.[0]) return true;
    // Why they couldn't be read has been told.
    const isUnread = STBRemote === undefined && ready;
    if (!isUnread) void this.alerts.tell('EpgMainPage.cannotChange', 'EpgMainPage.notify');
    return false;
  }

  private commandFor(box: TunableBox, channel: string | null, typedNumber?: string) {
    if (!this.hasRemote(box)) return undefined;
    // Whether the provider numbers the channel isn't known then, and why not has been told.
    const areNumbersUnread = box.ready && box.stb_provider_id && !box.provider_map;
    if (areNumbersUnread && !typedNumber) return undefined;
    const dialling = {
      paired_ud: box.sb_id,
      device: box.device_id,
      codesets: box.STBRemote!,
      ir_app: applianceIdOf(box),
    };
    return switchToChannel(channel, box.channel_meta, box.provider_map, dialling, typedNumber);
  }

  /** Nothing if the user gave up or typed what can't be dialled. */
  private async askForNumber(box: GuideBox, channel: string | null, button: 'switchTo' | 'setReminder') {
    const known = box.stb_provider_id && channel;
    const value = known ? this.local.getLocalChannelNumbers(box.stb_provider_id!, channel) : '';
    const placeholder = this.text('channelNumber');
    const answer = await this.alerts.ask({
      title: 'common.sorry',
      message: 'EpgMainPage.channelNotPresent',
      fields: [{ name: 'channelno', placeholder, value, attributes: { inputmode: 'numeric' } }],
      ok: `EpgMainPage.${button}`,
    });
    const typed = answer?.['channelno'].trim();
    if (typed === undefined || /^0*[1-9]\d*$/.test(typed)) return typed;
    void this.toasts.bottomToast_Short(this.text('invalidNumber'));
    return undefined;
  }
}

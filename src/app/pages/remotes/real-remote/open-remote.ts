import { Injectable, inject } from '@angular/core';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { ReplaySubject } from 'rxjs';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import type { Codeset, KeyMap } from '../../../model/codeset';
import { keyMapOf, keySignal } from '../../../model/codeset';
import type { IrSignal } from '../../../model/infrared';
import { fanSpeedAfter } from '../../../model/remote-keys';
import { AnalyticsService } from '../../../services/analytics.service';
import { IrCommands } from '../../../services/commands/ir-commands.service';
import type { IrRoad } from '../../../services/commands/ir-commands.service';
import type { TvRecord } from '../../../services/commands/tv-power.service';
import type { RequestFailure } from '../../../services/data/http.service';
import { reading } from '../../../services/data/reading';
import { AlertService } from '../../../services/ui/alert.service';

/** What whoever opens a remote hands over. */
export interface RemoteInputs extends IrRoad {
  /** The appliance's type: it picks the layout. */
  type: string;
  remote_name: string;
  codeset?: string | null;
  ir_appliance_id: string;
  /** The blaster's `qd_id`, and its registration in the home. */
  device_id: string;
  sb_id: string;
  meta?: { aliases?: Record<string, string> };
  /** For a set-top box: its own TV if it has one, and all of the home. */
  paired_tv?: TvRecord[];
  tv_data?: TvRecord[];
}

const REPEAT = 700;
const DIGITS = Array.from('0123456789');

/** The remote that is open: its keys and the road on which they go out. Each page has its own. */
@Injectable()
export class OpenRemote {
  private readonly alerts = inject(AlertService);
  private readonly analytics = inject(AnalyticsService);
  private readonly commands = inject(IrCommands);
  private readonly navigation = inject(NavigationService);
  private readonly screen = thisScreen();

  private readonly modal = inject(IonModalToken, { optional: true });
  /** Of a modal if the remote lies over another screen. */
  readonly inputs: RemoteInputs =
    this.modal?.componentProps?.['inputs'] ?? this.navigation.given<RemoteInputs>();
  /** What all signals to the appliance start with. */
  readonly address: IrSignal = {
    device: this.inputs.device_id,
    userdevice: this.inputs.sb_id,
    ir_app: this.inputs.ir_appliance_id,
  };
  /** Tells that the keys are there: true if the backend had newer ones than the phone. */
  readonly opened = new ReplaySubject<boolean>(1);
  readonly reading = reading<Codeset[]>((ok, err) => void this.load().then(ok, err));
  codesets: Codeset[] = [];
  keys: KeyMap = {};
  /** What the blaster's thermometer says. */
  room_tempr?: string;
  /** Set while the codes of an air conditioner are stored: the page can't be left meanwhile. */
  wait_flag = false;
  isEdit = false;
  fan_speed = 1;
  /** Whether the next press of a power key with two meanings switches on. */
  current_power = false;
  private repeating?: ReturnType<typeof setInterval>;

  has = (...names: string[]) => names.some((name) => name in this.keys);

  /** Sends a key if the remote has it. Who must be told of a failure has been. */
  press(name: string) {
    this.triggerIr(name).catch(() => undefined);
  }

  /** Sends a key at once and again until `release`. */
  hold(name: string) {
    this.release();
    this.press(name);
    this.repeating = setInterval(() => this.press(name), REPEAT);
  }

  release() {
    clearInterval(this.repeating);
  }

  /** Lets the user say which of two power keys to send. */
  async askOnOff({ on, off }: { on: string; off: string }, isOkFirst = false) {
    const answer = await this.alerts.answerTo({
      title: 'RealRemotePage.onOff',
      ok: 'RealRemotePage.on',
      cancel: 'RealRemotePage.off',
      isOkFirst,
    });
    if (answer === 'okay') this.press(on);
    if (answer === 'cancel') this.press(off);
  }

  openNumPad() {
    const { comm_mode, device_id, devicesInfo } = this.inputs;
    if (DIGITS.every((digit) => this.has(digit)))
      void this.navigation.open('NumPad2Page', {
        data: this.codesets,
        remote_keys: this.keys,
        irSignal: this.address,
        comm_mode,
        device_id,
        devicesInfo,
      });
    else void this.alerts.tell('common.sorry', 'RealRemotePage.noNumberRemote');
  }

  goToExtraButtons() {
    const { comm_mode, device_id, sb_id, devicesInfo, ir_appliance_id } = this.inputs;
    void this.navigation.push('ExtraButtonsPage', {
      extra_buttons: Object.keys(this.keys),
      data: this.codesets,
      ir_app_id: ir_appliance_id,
      comm_mode,
      device_id,
      sb_id,
      devicesInfo,
    });
  }

  track(label: string) {
    this.analytics.trackEvent('remotes', 'trigger', label);
  }

  private async load(): Promise<Codeset[]> {
    const { codesets, isNewer } = await this.commands.load(this.inputs.codeset).catch((failure) => {
      if (failure.status === 404) void this.giveUp(failure);
      throw failure;
    });
    const [codeset] = (this.codesets = codesets);
    if (codeset) {
      this.keys = keyMapOf(codeset);
      if (codeset.mask) this.address.mask = codeset.mask;
    }
    this.opened.next(isNewer);
    return codesets;
  }

  /** There are no such keys. A refusal of the backend has been told already. */
  private async giveUp({ message }: RequestFailure & { message?: string }) {
    const leadsToList = !this.modal && this.screen.isShown;
    await this.screen.close();
    if (leadsToList) await this.navigation.backTo('RemotePage');
    if (message) await this.alerts.tell('common.sorry', { text: message });
  }

  private async triggerIr(name: string): Promise<void> {
    const [codeset] = this.codesets;
    const signal = codeset && keySignal(codeset, name);
    if (!signal) return;
    await this.commands.send({ ...this.address, ...signal }, codeset.type, this.inputs);
    if (this.inputs.type === 'Fan') {
      this.fan_speed = fanSpeedAfter(this.fan_speed, name);
      this.track('fan');
    }
    if (this.has('POWER ON') && ['POWER ON', 'POWER OFF'].includes(name)) {
      this.current_power = !this.current_power;
      if (this.inputs.comm_mode === 'online') this.track('tv');
    }
  }
}

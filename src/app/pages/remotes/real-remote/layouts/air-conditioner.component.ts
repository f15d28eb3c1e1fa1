import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationService } from '../../../../core/navigation.service';
import { AC_START, nextFromConstraints, stateAfter } from '../../../../model/ac-remote';
import type { AcKeyName, AcNext, AcRecord } from '../../../../model/ac-remote';
import { rawSignal } from '../../../../model/codeset';
import type { AcKey, AcState } from '../../../../model/codeset';
import type { IrSignal } from '../../../../model/infrared';
import { AcStates } from '../../../../services/ac-states.service';
import { IrCommands } from '../../../../services/commands/ir-commands.service';
import { LocalService } from '../../../../services/local.service';
import { AcCodes } from '../ac-codes';
import { OpenRemote } from '../open-remote';
import { RemoteKeyComponent } from '../remote-key.component';

const MODE_PICTURES = ['AUTO', 'COOL', 'DRY', 'FAN', 'HEAT'];

/**
 * An air conditioner takes its whole state with every key. So the remote knows what the unit was told last, and keeps
 * ready what each key would tell it next; a key for which there is nothing can't be pressed.
 */
@Component({
  selector: 'air-conditioner-remote',
  templateUrl: './air-conditioner.component.html',
  styleUrls: ['./keys.css', './air-conditioner.component.css'],
  imports: [IonIcon, RemoteKeyComponent, TranslatePipe],
})
export class AirConditionerRemoteComponent {
  private readonly codes = inject(AcCodes);
  private readonly commands = inject(IrCommands);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);
  private readonly states = inject(AcStates);
  protected readonly remote = inject(OpenRemote);

  private readonly appliance = this.remote.inputs.ir_appliance_id;
  private readonly codeset = this.remote.inputs.codeset ?? '';
  protected current_ac_status: AcState | null = this.states.of(this.appliance);
  protected next: AcNext = {};
  protected ac_modes: string[] = [];
  protected readonly progress = [0];
  protected total_tuples = 200;
  protected isBroken = false;
  /** As it was when the remote was opened. */
  protected readonly isOnline = this.local.getInternetStatus() === 'online';

  constructor() {
    this.remote.opened.pipe(takeUntilDestroyed()).subscribe((isNewer) => void this.start(isNewer));
    this.states.changes.pipe(takeUntilDestroyed()).subscribe((appliance) => {
      if (appliance === this.appliance) void this.follow();
    });
  }

  protected get percent() {
    return Math.round((this.progress[0] / this.total_tuples) * 100);
  }

  protected get modePicture() {
    const { mode_set = '' } = this.current_ac_status ?? {};
    return MODE_PICTURES.includes(mode_set) && `assets/icon/MODES/${mode_set}.svg`;
  }

  /** How many of the three bars are lit. */
  protected get bars() {
    const { fan_set } = this.current_ac_status ?? {};
    return { FAN_AUTO: 0, FAN_MID: 2, FAN_HI: 3 }[fan_set ?? ''] ?? 1;
  }

  /** Sends what the key has ready. A failure leaves all as it was; who must be told of it has been. */
  protected async triggerAcIr(name: AcKeyName): Promise<void> {
    const record = this.next[name];
    if (!record) return;
    try {
      await this.commands.send(this.signalOf(record), 'ac', this.remote.inputs);
    } catch {
      return;
    }
    const state = stateAfter(this.current_ac_status ?? AC_START, record);
    this.states.sent(this.appliance, state, this.remote.inputs.comm_mode === 'online');
    this.remote.track('ac');
  }

  protected async goToCreateTimer(): Promise<void> {
    const { device_id, sb_id } = this.remote.inputs;
    const { type, constraints = {} } = this.remote.codesets[0] ?? {};
    const { min_temp, max_temp } = constraints;
    void this.navigation.open('DisplaySchedulePage', {
      remote: { _id: this.appliance },
      type: 'ir',
      timer_create: {
        sb_id,
        device_id,
        power_codes: type === 3 ? [] : await this.codes.getPowerCodes(this.codeset),
        ir_appliance_id: this.appliance,
        type,
        ...(min_temp && max_temp && { min_temp, max_temp }),
      },
    });
  }

  private async start(isNewer: boolean): Promise<void> {
    const [codeset] = this.remote.codesets;
    if (!codeset) return;
    if (codeset.type === 3) {
      this.ac_modes = codeset.constraints?.modes ?? [];
      this.current_ac_status ??= AC_START;
      return this.nextCodes();
    }
    this.remote.wait_flag = true;
    this.total_tuples = (codeset.keys as unknown[]).length;
    try {
      await this.codes.store(this.codeset, codeset, this.progress, isNewer);
      this.remote.wait_flag = false;
      this.ac_modes = await this.codes.getAcModes(this.codeset);
      const first = await this.codes.getDefaultCodes(this.codeset);
      // It may have been told something meanwhile.
      this.current_ac_status ??= first ?? AC_START;
      await this.nextCodes();
    } catch (error) {
      console.warn("The air conditioner's codes can't be used", error);
      this.isBroken = true;
    } finally {
      this.remote.wait_flag = false;
    }
  }

  /** The unit was told something, from here or from elsewhere. Before there are codes none have to follow. */
  private async follow(): Promise<void> {
    this.current_ac_status = this.states.of(this.appliance);
    if (Object.keys(this.next).length) await this.nextCodes();
  }

  private async nextCodes(): Promise<void> {
    const [codeset] = this.remote.codesets;
    const state = (this.current_ac_status ??= AC_START);
    const next =
      codeset.type === 3
        ? nextFromConstraints(state, codeset.constraints)
        : await this.codes.next(this.codeset, state, this.ac_modes);
    if (state !== this.current_ac_status) return this.nextCodes();
    this.next = next;
  }

  /** Through the cloud the state goes out; on the spot a blaster takes the state or its code, as the codeset has it. */
  private signalOf(record: AcRecord): IrSignal {
    const [codeset] = this.remote.codesets;
    const { temp_set, fan_set, power_set, swing_set, mode_set, func } = record;
    const { device, userdevice } = this.remote.address;
    const { type, protocol, proto_name } = codeset;
    const temperature = parseInt(String(temp_set), 10);
    if (this.remote.inputs.comm_mode === 'online') {
      const state = { temp_set: temperature, fan_set, power_set, swing_set, mode_set };
      return {
        ...this.remote.address,
        codeset: this.codeset,
        is_ac: true,
        ...state,
        func,
        type,
      };
    }
    if (type !== 3) return { ...rawSignal(codeset, record as AcKey), device, userdevice };
    const state = { t: temperature, f: fan_set, p: power_set, m: mode_set };
    return { device, userdevice, is_ac: true, protocol, proto_name, ...state, func, type };
  }
}

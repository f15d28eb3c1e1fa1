import { Injectable, inject } from '@angular/core';
import type { Codeset } from '../../../model/codeset';
import { roadOf } from '../../../model/command-road';
import type { Appliance } from '../../../model/appliances';
import type { DeviceReachability, LanDevice } from '../../../model/device';
import type { FanMode } from '../../../model/fan';
import type { IrAppliance } from '../../../model/ir-appliances';
import { IrCommands } from '../../../services/commands/ir-commands.service';
import { SwitchCommands } from '../../../services/commands/switch-commands.service';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';

/** The air conditioners that a fan sends signals to: some of its modes switch them on as well. */
@Injectable()
export class PairedAirConditioners {
  private readonly alerts = inject(AlertService);
  private readonly backend = inject(DataService);
  private readonly commands = inject(SwitchCommands);
  private readonly ir = inject(IrCommands);
  private readonly local = inject(LocalService);

  private all?: { appliance: IrAppliance; codeset: Codeset }[];

  /** False for a fan that has none. Those that can't be looked up now are looked up the next time. */
  async turnOn(
    fan: Pick<Appliance, 'UDid' | keyof DeviceReachability>,
    info: LanDevice,
    { temp: temp_set, mode: mode_set }: NonNullable<FanMode['extra_trigger']>,
  ): Promise<boolean> {
    try {
      this.all ??= await this.collect(fan.UDid);
    } catch (error) {
      console.warn('The air conditioners of the fan are not known', error);
      return true;
    }
    // What the mode names goes out with any remote's code; an air conditioner's own state counts more.
    const more = { temp_set, mode_set };
    const state = { mode_set: 'COOL', power_set: 'ON' };
    for (const { appliance, codeset } of this.all) {
      const road = roadOf(this.commands.codeFor(fan));
      if (road === 'unreachable') this.tellUnreachable();
      if (road !== 'cloud' && road !== 'lan') continue;
      const blaster = road === 'lan' ? info : undefined;
      this.ir
        .press(appliance, codeset, 'TEMP UP', { blaster, state, more })
        .catch((error) => console.warn('An air conditioner was not switched on', error));
    }
    return this.all.length > 0;
  }

  private async collect(fan: string) {
    const home = this.local.getCurrentHome();
    const known = await this.backend.askIrAppliances(home);
    if (!known) throw new Error('The remotes of the home could not be read');
    const isMine = ({ type, paired_ud }: IrAppliance) =>
      type === 'Air Conditioner' && typeof paired_ud === 'object' && paired_ud?._id === fan;
    const found: { appliance: IrAppliance; codeset: Codeset }[] = [];
    for (const appliance of known.appliances.filter(isMine)) {
      const options = { loader: false, skipsVersionCheck: true };
      const [codeset] = (await this.ir.load(appliance.remote_codeset, options)).codesets;
      if (!codeset?.keys) throw new Error('A remote without keys');
      found.push({ appliance, codeset });
    }
    return found;
  }

  private tellUnreachable() {
    void this.alerts.tell('common.unableToCommunicate', 'FanPage.cannotCommunicate');
  }
}

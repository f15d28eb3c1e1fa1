import { Injectable, inject } from '@angular/core';
import { Subject } from 'rxjs';
import type { AcState } from '../model/codeset';
import { serverId } from '../model/ids';
import type { IrAppliance } from '../model/ir-appliances';
import { LocalService } from './local.service';

interface KnownState extends AcState {
  /** What the backend knew last, as `textOf` has it. */
  told?: string;
}

const textOf = ({ temp_set, fan_set, power_set, swing_set, mode_set }: AcState) =>
  [temp_set, fan_set, power_set, swing_set, mode_set].join();

/** What each air conditioner was told last, by this phone or by another. */
@Injectable({ providedIn: 'root' })
export class AcStates {
  private readonly local = inject(LocalService);
  private readonly knownAt = new Map<string, number>();

  /** Names the appliance. */
  readonly changes = new Subject<string>();

  of = (appliance: string) => this.local.getCurrentAcStatus<KnownState>(appliance);

  /** This phone has sent a state. Of what goes out on the spot the backend never hears. */
  sent(appliance: string, state: AcState, isHeard: boolean) {
    this.knownAt.set(appliance, Date.now());
    this.keep(appliance, { ...state, told: isHeard ? textOf(state) : this.of(appliance)?.told });
  }

  /** The backend tells what it knew at that time. What it knew before is older than what is kept here. */
  hear(appliances: IrAppliance[], askedAt: number) {
    for (const { _id, currentState } of appliances) {
      const id = serverId(_id);
      if (!currentState?.temp_set || askedAt < (this.knownAt.get(id) ?? 0)) continue;
      this.knownAt.set(id, askedAt);
      const told = textOf(currentState);
      if (told !== this.of(id)?.told) this.keep(id, { ...currentState, told });
    }
  }

  private keep(appliance: string, state: KnownState) {
    this.local.setCurrentAcStatus(appliance, state);
    this.changes.next(appliance);
  }
}

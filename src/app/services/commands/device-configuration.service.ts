import { Injectable, inject } from '@angular/core';
import { Subject } from 'rxjs';
import type { DeviceMessage } from '../../model/device';
import { DataService } from '../data/data.service';
import { EventsService } from '../events.service';
import { EVENT_CONSTANTS } from '../links/mqtt.service';
import { LocalService } from '../local.service';

/** "refused" is what the backend didn't pass on; the user has been told of that. */
export type ConfigurationOutcome = 'confirmed' | 'silent' | 'refused';

type Callback = () => void;

/**
 * Sends settings to devices and waits until they confirm them. The wait doesn't end with the screen that began it: what
 * stands behind the `await` is carried out in any case, so the user hears of the outcome.
 */
@Injectable({ providedIn: 'root' })
export class DeviceConfiguration {
  private readonly backend = inject(DataService);
  private readonly local = inject(LocalService);

  /** The hardware id of each device that has taken new settings, whoever sent them. */
  readonly taken = new Subject<string>();

  constructor() {
    inject(EventsService).subscribe('_mqt', ({ ev, device_id }: DeviceMessage) => {
      if (ev?.name === EVENT_CONSTANTS.CONFIGURATION_RECEIVED && String(ev.val) === '1')
        this.taken.next(device_id);
    });
  }

  /** `accepted` is called once the backend has passed the configuration on. */
  configure(device_id: string, config: object, accepted?: Callback, patience?: number) {
    const request = { home_id: this.local.getCurrentHome(), device_id, config };
    return this.send(
      device_id,
      (ok, err) => this.backend.postSendSensorConfig(request, () => (accepted?.(), ok()), err),
      patience,
    );
  }

  /** How long a device may take counts from the backend's answer, which the device can overtake. */
  send(
    device: string,
    request: (ok: Callback, err: Callback) => void,
    patience = 20_000,
  ): Promise<ConfigurationOutcome> {
    return new Promise((resolve) => {
      let timer: ReturnType<typeof setTimeout> | undefined;
      const end = (outcome: ConfigurationOutcome) => {
        clearTimeout(timer);
        confirmation.unsubscribe();
        resolve(outcome);
      };
      const confirmation = this.taken.subscribe((id) => id === device && end('confirmed'));
      request(
        () => {
          if (!confirmation.closed) timer = setTimeout(end, patience, 'silent');
        },
        () => end('refused'),
      );
    });
  }
}

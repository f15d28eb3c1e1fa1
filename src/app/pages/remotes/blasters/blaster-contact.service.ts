import { Injectable, inject } from '@angular/core';
import type { OnDestroy } from '@angular/core';
import type { FactoryDeviceInfo } from '../../../model/device';
import type { Blaster } from '../../../model/ir-appliances';
import { LiveDevices } from '../../../services/links/live-devices.service';
import { MqttService } from '../../../services/links/mqtt.service';

const PATIENCE = 20_000;

type Outcome = 'alive' | 'silent' | 'stopped';

/** Whether a blaster answers, through the cloud or on the spot. A screen that provides it has a test of its own. */
@Injectable()
export class BlasterContact implements OnDestroy {
  private readonly devices = inject(LiveDevices);
  private readonly mqtt = inject(MqttService);
  private end?: (outcome: Outcome) => void;

  get isTesting() {
    return !!this.end;
  }

  ngOnDestroy() {
    this.stop();
  }

  stop = () => this.end?.('stopped');

  /** Waits for the first sign of life, of whatever kind. */
  test({ qd_id }: Blaster, record: FactoryDeviceInfo | undefined): Promise<Outcome> {
    this.stop();
    return new Promise((resolve) => {
      const end = (outcome: Outcome) => {
        if (this.end !== end) return;
        this.end = undefined;
        clearTimeout(timer);
        stopHearing();
        resolve(outcome);
      };
      const timer = setTimeout(() => end('silent'), PATIENCE);
      const stopHearing = this.devices.follow(qd_id, () => end('alive'));
      this.end = end;
      if (this.mqtt.whatsMyStatus(qd_id)) return end('alive');
      void this.devices.probe(qd_id, record).then((answers) => answers && end('alive'));
      this.mqtt.unsafePublish(qd_id, { key: record?.encryptKey, respectStatus: true });
    });
  }
}

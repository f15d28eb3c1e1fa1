import { Injectable, inject } from '@angular/core';
import type { OnDestroy } from '@angular/core';
import type { DeviceMessage, FactoryDeviceInfo } from '../../../model/device';
import type { Blaster } from '../../../model/ir-appliances';
import { EventsService } from '../../../services/events.service';
import { LocalComm } from '../../../services/links/local-comm.service';
import { MqttService } from '../../../services/links/mqtt.service';
import { LocalService } from '../../../services/local.service';

const PATIENCE = 20_000;

type Outcome = 'alive' | 'silent' | 'stopped';

/** Whether a blaster answers, through the cloud or on the spot. A screen that provides it has a test of its own. */
@Injectable()
export class BlasterContact implements OnDestroy {
  private readonly events = inject(EventsService);
  private readonly lan = inject(LocalComm);
  private readonly local = inject(LocalService);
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
        this.events.unsubscribe('_mqt', hear);
        resolve(outcome);
      };
      const hear = ({ device_id }: DeviceMessage) => device_id === qd_id && end('alive');
      const timer = setTimeout(() => end('silent'), PATIENCE);
      this.end = end;
      this.events.subscribe('_mqt', hear);
      if (this.mqtt.whatsMyStatus(qd_id)) return end('alive');
      void this.answersOnLan(qd_id, record).then((answers) => answers && end('alive'));
      this.ping(qd_id, record);
    });
  }

  async answersOnLan(device_id: string, record: FactoryDeviceInfo | undefined): Promise<boolean> {
    const address = this.local.getLocalIp(record?.wifi_local_name);
    if (!record || !address) return false;
    const path = `${address}/api/switch?apikey=${record.apikey}`;
    return this.lan.pingDevice('http://', path, { ...record, device_id }).then(
      () => true,
      () => false,
    );
  }

  /** Whatever comes of it arrives as `_mqt`. */
  ping = (device: string, record: FactoryDeviceInfo | undefined) =>
    this.mqtt.unsafePublish(device, { key: record?.encryptKey, respectStatus: true });

  isOnline = (device: string) => this.mqtt.whatsMyStatus(device);
}

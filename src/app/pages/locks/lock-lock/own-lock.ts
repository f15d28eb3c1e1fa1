import { Injectable, inject } from '@angular/core';
import type { OnDestroy } from '@angular/core';
import { isReachable } from '../../../model/device';
import { macIDToDeviceId, serverId } from '../../../model/ids';
import { batteryLevel } from '../../../model/locks';
import type { LockRecord } from '../../../model/locks';
import { DataService } from '../../../services/data/data.service';
import { EventsService } from '../../../services/events.service';
import { BLEService } from '../../../services/links/ble.service';
import { LiveDevices } from '../../../services/links/live-devices.service';
import type { FollowedMessage } from '../../../services/links/live-devices.service';
import { EVENT_CONSTANTS, MqttService } from '../../../services/links/mqtt.service';
import { AlertService } from '../../../services/ui/alert.service';
import { LockRun } from './lock-run';
import type { Tell } from './lock-run';

/** How long a dongle may take to report. */
const PATIENCE = 20_000;

/** One of our own locks: worked by the dongle that it is paired with, or by the app over Bluetooth. */
@Injectable()
export class OwnLock implements OnDestroy {
  private readonly alerts = inject(AlertService);
  private readonly ble = inject(BLEService);
  private readonly data = inject(DataService);
  private readonly devices = inject(LiveDevices);
  private readonly events = inject(EventsService);
  private readonly mqtt = inject(MqttService);
  private readonly run = inject(LockRun);

  usesDongle = false;
  /** Whether the dongle can be reached; nothing until it is known. */
  isOnline?: boolean;
  private lock!: LockRecord;
  private mac = '';
  /** The app's own link to the lock; nothing while the dongle works it. */
  private link?: string;
  /** What the app has asked the dongle for, and until when a report may be about it. */
  private asked: { isLocking?: boolean; until: number }[] = [];

  open(lock: LockRecord, mac: string) {
    this.lock = lock;
    this.mac = mac;
    const { screen } = this.run;
    screen.endsWith(this.events.subscribe('_ble_disconnection', this.onBleDisconnected));
    if (!lock.paired_ud) return;
    const { qd_id } = lock.paired_ud;
    screen.endsWith(this.devices.follow(qd_id, this.hear));
    this.mqtt.unsafePublish(qd_id, { respectStatus: true });
  }

  ngOnDestroy() {
    // A command that is on its way still needs the link.
    if (this.run.step !== 'sending') this.disconnect();
  }

  /** The lock has room for one link, and others may want it. */
  private disconnect(link = this.link) {
    if (link) this.ble.disconnectToDevice(link).catch(() => undefined);
  }

  operate(isLocking: boolean) {
    if (this.lock.paired_ud && this.usesDongle) this.operateWithDongle(isLocking);
    else this.operateOverBluetooth(isLocking);
  }

  // Through the dongle

  private operateWithDongle(isLocking: boolean) {
    const run = this.run.begin(isLocking);
    const order: (typeof this.asked)[number] = { isLocking, until: Infinity };
    this.asked.push(order);
    const forget = () => (this.asked = this.asked.filter((each) => each !== order));
    this.link = undefined;
    this.data.postOperateLockWithDongle(
      { command: isLocking ? 'LOCK' : 'UNLOCK', ud_id: serverId(this.lock) },
      () => {
        this.isOnline = true;
        order.until = Date.now() + 2 * PATIENCE;
        // The dongle may have been quicker than the backend's answer.
        if (!this.run.isCurrent(run)) return;
        if (this.run.isWorking) this.run.step = 'sending';
        this.run.after(
          PATIENCE,
          () => this.run.step === 'sending' && this.run.fail(this.run.tooLong('ETD001')),
        );
      },
      () => {
        forget();
        if (this.run.isCurrent(run)) void this.offerBluetooth(isLocking);
      },
      () => {
        forget();
        if (this.run.isCurrent(run)) this.giveUp();
      },
    );
  }

  private async offerBluetooth(isLocking: boolean): Promise<void> {
    const isNearby = await this.alerts.confirm({
      title: 'LockLockPage.unableToReachDongle',
      message: 'LockLockPage.unableToReachDongleDesc',
      ok: 'LockLockPage.nearby',
    });
    if (!this.run.screen.isOpen) return;
    if (isNearby) return this.operateOverBluetooth(isLocking);
    this.isOnline = false;
    this.giveUp();
  }

  private giveUp() {
    this.run.end();
    this.run.goBack();
  }

  private readonly hear = ({ status, ev }: FollowedMessage) => {
    if (!this.run.screen.isOpen) return;
    const wasOnline = this.isOnline;
    this.isOnline = this.usesDongle = isReachable(status);
    // Now only Bluetooth opens the lock.
    if (!this.isOnline && wasOnline !== false) void this.ble.checkBluetoothAvailability();
    if (ev?.name === EVENT_CONSTANTS.LOCK_OPERATION) this.hearReport(String(ev.val));
  };

  private hearReport(report: string) {
    const isLocking = this.takeOrder();
    // What the dongle did isn't what the app is asking the lock for itself.
    if (this.link && this.run.isWorking) return;
    if (report === '1') return this.run.succeed(isLocking);
    const failure = this.ble.BLE_ONLINE_ERRORS[Number(report.split(';')[1] || NaN)];
    this.run.fail(
      failure ?? this.run.failureOf('ED200', 'common.unknownErrorOccurred', 'common.pleaseTryAgain'),
    );
  }

  /** What a report is about. Nothing when others may have asked for it, or the app for both: reports don't say. */
  private takeOrder(): boolean | undefined {
    this.asked = this.asked.filter(({ until }) => until > Date.now());
    const isClear = this.asked.every(({ isLocking }) => isLocking === this.asked[0].isLocking);
    // They may come in any order, so that the last one is no clearer.
    if (!isClear) this.asked.forEach((order) => (order.isLocking = undefined));
    return this.asked.shift()?.isLocking;
  }

  // Over Bluetooth

  private operateOverBluetooth(isLocking: boolean) {
    this.connect(isLocking, async (link, tell) => {
      tell('tunnel');
      const { bt } = await this.ble.establishSession2(link, this.lock.qd_id, false);
      this.noteBattery(bt);
      tell('sending');
      await this.ble.operateLock(isLocking, link);
    });
  }

  /** Changes a setting of the lock, such as "ALR" for locking by itself. */
  configure(key: string, value: string) {
    const device = macIDToDeviceId(this.mac);
    this.connect(undefined, async (link, tell) => {
      tell('session');
      this.noteBattery(await this.ble.establishSession(link, device));
      tell('tunnel');
      await this.ble.exchangeKeys(link, device);
      tell('sending');
      await this.ble.sendConfig(JSON.stringify({ [key]: value }), link);
    });
  }

  private connect(isLocking: boolean | undefined, work: (link: string, tell: Tell) => Promise<void>) {
    this.link = this.mac;
    void this.run.start(isLocking, async (tell) => {
      const { mac_id } = await this.ble.establishConnection(this.mac);
      try {
        tell('connecting');
        this.link = mac_id;
        await work(mac_id, tell);
      } finally {
        if (!this.run.screen.isOpen) this.disconnect(mac_id);
      }
    });
    this.run.limitStages();
  }

  private noteBattery(told: unknown) {
    this.run.battery = batteryLevel(told) ?? this.run.battery;
  }

  private readonly onBleDisconnected = ({ mac_id }: { mac_id: string }) => {
    if (mac_id !== this.link || !this.run.isWorking || this.run.step === 'connecting') return;
    const unknown = ['common.unknownErrorOccurred', 'common.pleaseTryAgain'] as const;
    this.run.fail(this.run.failureOf('E303', 'common.error', ...unknown));
  };
}

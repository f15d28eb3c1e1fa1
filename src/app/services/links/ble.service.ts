import { Injectable } from '@angular/core';
import { TT_API_INTENTS, TT_PASSCODE_VALIDITY_TYPES } from '../../model/tables/lock-vendor';
import { gatewayKit, lockKit } from '../../native/lock-kit';
import type {
  EnrolmentReport,
  FoundGateway,
  FoundLock,
  LockSetting,
  WifiReport,
} from '../../native/lock-kit';
import type { LinkOk } from './bluetooth/link';
import { BluetoothMesh } from './bluetooth/mesh';

/** What locks report of by an event that doesn't say whose it is. */
type Reported = 'enrolment' | 'update';

/** A lock that has said nothing for so long, in ms, has given up. */
const SILENCE = 60_000;

/**
 * Everything that the app does over Bluetooth: the link to our own devices, the sessions of our own locks, the mesh,
 * and here the locks and gateways of another vendor, whose kit does the work. What the kit fails with is passed on.
 */
@Injectable({ providedIn: 'root' })
export class BLEService extends BluetoothMesh {
  readonly TT_API_INTENTS = TT_API_INTENTS;
  readonly TT_PASSCODE_VALIDITY_TYPES = TT_PASSCODE_VALIDITY_TYPES;

  private readonly underWay = new Map<Reported, Promise<void>>();

  /** Resolves when the lock is done with what was begun before, or has given it up. */
  async untilDone(kind: Reported): Promise<void> {
    while (this.underWay.has(kind)) await this.underWay.get(kind);
  }

  /**
   * Hears all reports of what is about to begin, also when its screen is gone by then; nothing else of the kind can
   * begin before the last one. Gives what ends it without one.
   */
  private async follow<Report>(
    kind: Reported,
    isLast: (report: Report) => boolean,
    tell: LinkOk<Report>,
  ): Promise<() => void> {
    if (this.underWay.has(kind)) throw new Error('The lock is busy');
    let end!: () => void;
    const ended = new Promise<void>((ok) => (end = ok));
    this.underWay.set(kind, ended);
    let silence: ReturnType<typeof setTimeout>;
    const done = () => {
      clearTimeout(silence);
      if (this.underWay.get(kind) === ended) this.underWay.delete(kind);
      end();
    };
    const wait = () => {
      clearTimeout(silence);
      silence = setTimeout(done, SILENCE);
    };
    wait();
    try {
      await this.hear(lockKit, kind, (report: Report) => {
        if (isLast(report)) done();
        else wait();
        tell(report);
      });
    } catch (error) {
      done();
      throw error;
    }
    return done;
  }

  // Adding a lock

  tongTongPrepareBT = () => lockKit.prepareBTService();
  tongTongStopBT = () => lockKit.stopBTService();

  /** Tells of locks until the scan is stopped, of some more than once. */
  async tongTongScanLocks(ok: LinkOk<FoundLock>): Promise<void> {
    if ((await lockKit.isScanning()).value) await this.tongTongStopScanLocks();
    await this.hear(lockKit, 'lock', ok);
    await lockKit.startScan();
  }

  tongTongStopScanLocks = () => lockKit.stopScan();
  tongTongInitLock = (address: string, name: string, version: string) =>
    lockKit.init({ address, name, version });

  // Adding a gateway

  async tongTongScanGateways(ok: LinkOk<FoundGateway>): Promise<void> {
    await this.hear(gatewayKit, 'gateway', ({ value }: { value: FoundGateway }) => ok(value));
    await gatewayKit.startScan();
  }

  tongTongStopScanGateways = () => gatewayKit.stopScan();
  tongTongConnectGateway = (mac: string) => gatewayKit.connect({ mac });

  async tongTongScanWifi(mac: string, ok: LinkOk<WifiReport>): Promise<void> {
    await this.hear(gatewayKit, 'wifi', ({ value }: { value: WifiReport }) => ok(value));
    await gatewayKit.scanWiFi({ mac });
  }

  tongTongInitGateway = (mac: string, uid: string, pass: string, ssid: string, wifiPassword?: string) =>
    gatewayKit.init({ mac, uid, pass, ssid, wifiPassword });

  // Operating a lock

  tongTongOperateLock(isLocked: boolean, lockData: string, lockMac: string) {
    const [lock, unlock] = this.platform.isIos ? [2, 1] : [6, 3];
    return lockKit.control({ code: isLocked ? lock : unlock, lockData, lockMac });
  }

  tongTongResetLock = (lockData: string, lockMac: string) => lockKit.reset({ lockData, lockMac });
  tongTongLockBattery = (lockData: string, lockMac: string) => lockKit.getBatteryLevel({ lockData, lockMac });

  /** The records of one kind, or all for a kind that the kit doesn't know. */
  async tongTongLockOperations(type: string, lockData: string, lockMac: string) {
    const types = await lockKit.getLogTypes();
    return lockKit.getOperationLog({ type: types[type] ?? types['All'], lockData, lockMac });
  }

  /** Resolves once the check is under way: what becomes of it only its answers tell. */
  async tongTongLockUpdate(
    ok: LinkOk<unknown>,
    lockData: string,
    lockMac: string,
    lockId: number,
    ...credentials: [string, string]
  ): Promise<void> {
    await this.askFor('android.permission.ACCESS_FINE_LOCATION');
    const end = await this.follow('update', () => true, ok);
    lockKit.lockUpdateCheck({ lockData, lockMac, lockId, credentials }).catch(end);
  }

  // Its settings

  tongTongSetAutoLockTime = (seconds: number, lockData: string, lockMac: string) =>
    lockKit.setAutomaticLockingPeriod({ seconds, lockData, lockMac });
  /** In minutes of the day; week days from 1 for Monday. */
  tongTongSetPassageMode = (
    start: number,
    end: number,
    weekDays: number[],
    lockData: string,
    lockMac: string,
  ) => lockKit.setPassageMode({ start, end, weekDays, lockData, lockMac });
  tongTongClearPassageMode = (lockData: string, lockMac: string) =>
    lockKit.clearPassageMode({ lockData, lockMac });
  tongTongGetLockTime = (lockData: string, lockMac: string) => lockKit.getTime({ lockData, lockMac });
  tongTongSetLockTime = (time: number | string, lockData: string, lockMac: string) =>
    lockKit.setTime({ time, lockData, lockMac });
  tongTongGetLockAudio = (lockData: string, lockMac: string) => lockKit.getAudioState({ lockData, lockMac });
  tongTongSetLockAudio = (state: LockSetting, lockData: string, lockMac: string) =>
    lockKit.setAudioState({ state, lockData, lockMac });
  tongTongGetRemoteUnlockState = (lockData: string, lockMac: string) =>
    lockKit.getRemoteUnlockSwitchState({ lockData, lockMac });
  tongTongSetRemoteUnlockState = (lockData: string, lockMac: string, state: LockSetting) =>
    lockKit.setRemoteUnlockSwitchState({ state, lockData, lockMac });

  // What opens it

  /** An enrolment that the lock gives up is told by its last report. */
  async tongTongAddFingerprint(
    start: number,
    end: number,
    lockData: string,
    lockMac: string,
    ok: LinkOk<EnrolmentReport>,
  ) {
    const isLast = ({ status }: EnrolmentReport) => status === 'finished' || status === 'error';
    const stop = await this.follow('enrolment', isLast, ok);
    return ending(lockKit.addFingerprint({ start, end, lockData, lockMac }), stop);
  }

  async tongTongAddKeyCard(
    start: number,
    end: number,
    lockData: string,
    lockMac: string,
    ok: LinkOk<EnrolmentReport>,
  ) {
    const isLast = ({ status }: EnrolmentReport) => status === 'collected' || status === 'error';
    const stop = await this.follow('enrolment', isLast, ok);
    return ending(lockKit.addICCard({ start, end, lockData, lockMac }), stop);
  }

  tongTongDeleteFingerprint = (fingerprintNumber: string, lockData: string, lockMac: string) =>
    lockKit.deleteFingerprint({ fingerprintNumber, lockData, lockMac });
  tongTongDeleteKeyCard = (cardNumber: string, lockData: string, lockMac: string) =>
    lockKit.deleteICCard({ cardNumber, lockData, lockMac });
  tongTongDeletePasscode = (passcode: string, lockData: string, lockMac: string) =>
    lockKit.deletePasscode({ passcode, lockData, lockMac });

  /** `tell` gets the result, or else the failure in its second place. */
  tongTongAddPasscode(
    passcode: string,
    start: number,
    end: number,
    lockData: string,
    lockMac: string,
    tell: KitCallback,
  ) {
    return telling(lockKit.createCustomPasscode({ passcode, start, end, lockData, lockMac }), tell);
  }

  tongTongGetAllPasscodes = (lockData: string, lockMac: string) =>
    lockKit.getAllValidPasscodes({ lockData, lockMac });
  tongTongGetAdminPasscode = (lockData: string, lockMac: string) =>
    lockKit.getAdminPasscode({ lockData, lockMac });
  tongTongModifyAdminPasscode = (lockData: string, lockMac: string, passcode: string, tell: KitCallback) =>
    telling(lockKit.modifyAdminPasscode({ passcode, lockData, lockMac }), tell);

  tongTongCreateChannel = (channel: object) => lockKit.createNotificationChannel(channel);
}

/** What didn't even begin has no last report. */
function ending<T>(answer: Promise<T>, stop: () => void): Promise<T> {
  answer.catch(stop);
  return answer;
}

type KitCallback = (result?: unknown, failure?: unknown) => void;

/** The answer itself, for those who wait for it. */
function telling<T>(answer: Promise<T>, tell: KitCallback): Promise<T> {
  answer.then(tell, (failure) => tell(undefined, failure));
  return answer;
}

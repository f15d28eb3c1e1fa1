import { facility } from './phone';

/** What opens a vendor lock to the kit. `lockData` holds the lock's keys: it is never logged. */
export interface LockAccess {
  lockData: string;
  lockMac: string;
}

export interface FoundLock {
  address: string;
  name: string;
  version: string;
}

/** How far the lock is with taking in a fingerprint or a key card. */
export interface EnrolmentReport {
  status: 'add' | 'entered' | 'collected' | 'finished' | 'error';
  totalCount?: number;
  currentCount?: number;
  fingerprintNumber?: string;
  cardNum?: string;
  error?: string;
}

/** From when to when something opens the lock, in ms; 0 and 0 for ever. */
interface Validity {
  start: number;
  end: number;
}

/** A setting of the lock: true or false on Android, "2" or "1" on iOS. */
export type LockSetting = boolean | '1' | '2';

/**
 * The lock vendor's kit. Events: "lock" with each lock of a scan, "enrolment" while a fingerprint or card is taken in,
 * "update" with the answers of an update check.
 */
export interface LockKit {
  prepareBTService(): Promise<void>;
  stopBTService(): Promise<void>;
  isScanning(): Promise<{ value: boolean }>;
  startScan(): Promise<void>;
  stopScan(): Promise<void>;
  init(lock: FoundLock): Promise<{ lockData: string }>;
  control(command: LockAccess & { code: number }): Promise<unknown>;
  reset(lock: LockAccess): Promise<unknown>;
  setAutomaticLockingPeriod(
    period: LockAccess & { seconds: number },
  ): Promise<{ status?: string; error?: string } | undefined>;
  setPassageMode(mode: LockAccess & Validity & { weekDays: number[] }): Promise<unknown>;
  clearPassageMode(lock: LockAccess): Promise<unknown>;
  getTime(lock: LockAccess): Promise<{ timestamp: number }>;
  setTime(clock: LockAccess & { time: number | string }): Promise<unknown>;
  getAudioState(lock: LockAccess): Promise<{ audiostate: boolean }>;
  setAudioState(audio: LockAccess & { state: LockSetting }): Promise<unknown>;
  getRemoteUnlockSwitchState(lock: LockAccess): Promise<{ remoteunlockstate: boolean }>;
  setRemoteUnlockSwitchState(remote: LockAccess & { state: LockSetting }): Promise<{ lockData: string }>;
  /** The kinds of records that a lock keeps, by name; "All" is always one. */
  getLogTypes(): Promise<Record<string, number>>;
  getOperationLog(log: LockAccess & { type: number }): Promise<{ logs: string }>;
  getBatteryLevel(lock: LockAccess): Promise<{ battery_level: number }>;
  addFingerprint(fingerprint: LockAccess & Validity): Promise<unknown>;
  deleteFingerprint(fingerprint: LockAccess & { fingerprintNumber: string }): Promise<unknown>;
  createCustomPasscode(passcode: LockAccess & Validity & { passcode: string }): Promise<unknown>;
  getAllValidPasscodes(lock: LockAccess): Promise<unknown>;
  deletePasscode(passcode: LockAccess & { passcode: string }): Promise<unknown>;
  addICCard(card: LockAccess & Validity): Promise<unknown>;
  deleteICCard(card: LockAccess & { cardNumber: string }): Promise<unknown>;
  getAdminPasscode(lock: LockAccess): Promise<{ isSupported: string | number; adminpasscode?: string }>;
  modifyAdminPasscode(passcode: LockAccess & { passcode: string }): Promise<unknown>;
  lockUpdateCheck(check: LockAccess & { lockId: number; credentials: [string, string] }): Promise<unknown>;
  createNotificationChannel(channel: object): Promise<unknown>;
}

/** On Android as JSON text. */
export type FoundGateway = string | { mAddress: string; name: string };

/** Networks in reach of a gateway, by `SSID` and `RSSI` on iOS; "OK" when there are no more. */
export type WifiReport = { ssid?: string; rssi?: number; SSID?: string; RSSI?: number }[] | 'OK';

/** What a gateway that was set up tells of itself. */
export interface GatewayInfo {
  modelNum: string;
  hardwareRevision: string;
  firmwareRevision: string;
}

/** The same kit's part for gateways. Events: "gateway" with each gateway of a scan, "wifi" with what a gateway sees. */
export interface GatewayKit {
  startScan(): Promise<void>;
  stopScan(): Promise<void>;
  connect(gateway: { mac: string }): Promise<unknown>;
  scanWiFi(gateway: { mac: string }): Promise<unknown>;
  /** `uid` and `pass` are the home's account with the vendor. */
  init(gateway: {
    mac: string;
    uid: string;
    pass: string;
    ssid: string;
    wifiPassword?: string;
  }): Promise<GatewayInfo>;
}

export const lockKit = facility<LockKit>('LockKit');
export const gatewayKit = facility<GatewayKit>('GatewayKit');

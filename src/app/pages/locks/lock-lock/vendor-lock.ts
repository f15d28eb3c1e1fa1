import { Injectable, inject } from '@angular/core';
import type { OnDestroy } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { serverId } from '../../../model/ids';
import type { LockRecord } from '../../../model/locks';
import type { LockGateway } from '../../../model/room-tiles';
import { TT_API_INTENTS } from '../../../model/tables/lock-vendor';
import { TT_LOCK_VM_LOG } from '../../../model/tables/locks';
import { delay, findMinsInterval } from '../../../model/time';
import { bleCentral } from '../../../native/ble-central';
import { Platform } from '../../../native/platform';
import { EventsService } from '../../../services/events.service';
import { BLEService } from '../../../services/links/ble.service';
import { LockCloudService } from '../../../services/links/lock-cloud.service';
import type { LockCloudFailure, VendorLockRecord } from '../../../services/links/lock-cloud.service';
import { QUIETLY } from '../../../services/data/requests';
import type { RequestOptions } from '../../../services/data/requests';
import { LocalService } from '../../../services/local.service';
import { textsOf } from '../../../services/texts';
import { ToastService } from '../../../services/ui/toast.service';
import { Sending } from '../../../shared/sending/sending';
import { HOLDS, LockRun } from './lock-run';
import type { Tell } from './lock-run';

/** Remote unlock is switched off at the lock. */
const REMOTE_UNLOCK_ERROR = -4043;

/** Why a gateway can't tell how the lock stands. */
const GATEWAY_TROUBLES = {
  [-2012]: {
    code: 'TTLO101',
    text: 'lockGatewayError',
    event: TT_LOCK_VM_LOG.LOCK_NOT_CONNECTED_GATEWAY,
  },
  [-3002]: { code: 'TTLO102', text: 'lockGatewayOfflineError', event: TT_LOCK_VM_LOG.GATEWAY_OFFLINE },
  [-3003]: { code: 'TTLO103', text: 'lockGatewayOnlineError', event: TT_LOCK_VM_LOG.GATEWAY_BUSY },
  [-4037]: { code: 'TTLO104', text: 'noGatewayError', event: TT_LOCK_VM_LOG.NO_GATEWAY },
} as const;
type Trouble = (typeof GATEWAY_TROUBLES)[keyof typeof GATEWAY_TROUBLES];

/** For how many minutes a battery level holds. */
const FRESH = 4;
const PATIENCE = 10_000;
/** How a lock stands is asked again a moment before it is unknown: a gateway that answers leaves no gap. */
const ASKED = HOLDS - 5000;
/** The same when nothing has answered: a phone that has just woken may still be looking for its network. */
const ASKED_AGAIN = 3000;

/** A lock of the vendor: worked through a gateway of the home, or over Bluetooth by the vendor's kit. */
@Injectable()
export class VendorLock implements OnDestroy {
  private readonly ble = inject(BLEService);
  private readonly cloud = inject(LockCloudService);
  private readonly events = inject(EventsService);
  private readonly local = inject(LocalService);
  private readonly run = inject(LockRun);
  private readonly text = textsOf('LockLockPage');
  private readonly toasts = inject(ToastService);
  private readonly home_id = this.local.getCurrentHome();

  lock!: LockRecord;
  gateways: LockGateway[] = [];
  /** The user's own choice between Bluetooth and the gateway; nothing when that is left to the app. */
  private choice?: { isBluetooth: boolean };
  /** How it stood last, as far as that still holds. */
  status?: 'LOCKED' | 'UNLOCKED';
  /** What kept a gateway from telling, until one tells. */
  private gatewayTrouble?: Trouble;
  /** Commands whose outcome isn't known yet. */
  private underWay = 0;
  /** Whether several of them were under way at a time. */
  private isUnclear = false;
  /** Of how the lock stands; a command makes its answer worthless. */
  private question?: object;
  private timers: ReturnType<typeof setTimeout>[] = [];
  battery?: number;
  isReadingBattery = false;
  adminPasscode?: string;
  readonly freezing = new Sending();
  readonly unfreezing = new Sending();
  private frozen = Promise.resolve();
  /** Kept in memory alone, for a door without internet. */
  private access?: VendorLockRecord;

  constructor() {
    // Timers sleep with the phone.
    const { resumed } = inject(Platform);
    resumed.pipe(takeUntilDestroyed()).subscribe(() => {
      this.status = undefined;
      if (this.gateways.length && !this.underWay) void this.readStatus();
    });
  }

  get prefersBluetooth() {
    if (this.choice) return this.choice.isBluetooth;
    // A busy gateway is free again soon; by any other the first tap would be lost.
    return !!this.gatewayTrouble && this.gatewayTrouble.event !== TT_LOCK_VM_LOG.GATEWAY_BUSY;
  }

  set prefersBluetooth(isBluetooth: boolean) {
    this.choice = { isBluetooth };
  }

  get usesGateway() {
    return !!this.gateways.length && !this.prefersBluetooth;
  }

  get trouble() {
    const { text, code } = this.gatewayTrouble ?? {};
    return text && `${this.text(text)} (${code})`;
  }

  open(lock: LockRecord, gateways: LockGateway[]) {
    this.lock = lock;
    this.gateways = gateways;
    this.run.screen.endsWith(this.events.subscribe('lock_moved', this.hearOthers));
    if (gateways.length) void this.readStatus(true);
    const known = this.local.getLockBatteryLevel()?.[lock.qd_id];
    if (known && findMinsInterval(known.timestamp || 0, Date.now()) <= FRESH) this.battery = known.battery;
    else void this.readLock();
  }

  ngOnDestroy() {
    this.forget();
  }

  operate = (isLocking: boolean, overBluetooth = !this.usesGateway) =>
    this.run.start(isLocking, (tell) =>
      overBluetooth ? this.bleLock(isLocking, tell) : this.gatewayLock(isLocking, tell),
    );

  /** Of commands that overlap nobody can say which the lock carries out last: then it has to be asked. */
  private async move(isLocking: boolean, command: () => Promise<unknown>): Promise<void> {
    if (this.underWay++) this.isUnclear = true;
    this.forget();
    let isDone = false;
    try {
      await command();
      isDone = true;
    } finally {
      this.underWay--;
      if (this.run.screen.isOpen) this.settle(isLocking, isDone);
      this.events.publish('lock_moved', this.lock.qd_id, isLocking, this);
    }
  }

  private readonly hearOthers = (device: string, isLocking: boolean, page: object) => {
    if (page === this || device !== this.lock.qd_id) return;
    this.isUnclear = true;
    this.forget();
    this.settle(isLocking);
  };

  private settle(isLocking: boolean, isDone = false) {
    // One that was given up may have undone what a later one did.
    if (this.run.step === 'done' && this.run.isLocking !== isLocking) this.run.succeed();
    if (!this.gateways.length || this.underWay) return;
    if (isDone && !this.isUnclear) this.know(isLocking ? 'LOCKED' : 'UNLOCKED');
    // The lock may have moved all the same, and only the answer was lost.
    else void this.readStatus();
    this.isUnclear = false;
  }

  private async gatewayLock(isLocking: boolean, tell: Tell): Promise<void> {
    tell('sending');
    try {
      const intent = isLocking ? TT_API_INTENTS.GATEWAY_LOCK : TT_API_INTENTS.GATEWAY_UNLOCK;
      await this.move(isLocking, () => this.ask(intent, {}, QUIETLY));
    } catch (failure) {
      const isRefused = (failure as LockCloudFailure).code === REMOTE_UNLOCK_ERROR;
      this.log(isRefused ? 'REMOTE_UNLOCK_ERROR' : 'UNABLE_TO_REACH_GATEWAY');
      const message = `LockLockPage.${isRefused ? 'remoteUnlockError' : 'unableToGatewayDesc'}` as const;
      const code = isRefused && !isLocking ? 'ETGO102' : 'ETGO101';
      throw {
        ...this.run.failureOf(code, 'LockLockPage.unableToReachGateway', message),
        canTryBluetooth: true,
        ...(!isLocking && { needsSetting: isRefused ? ('surely' as const) : ('maybe' as const) }),
      };
    }
    this.gatewayTrouble = undefined;
    this.log(isLocking ? 'LOCKED_USING_GATEWAY' : 'UNLOCKED_USING_GATEWAY');
  }

  private async bleLock(isLocking: boolean, tell: Tell): Promise<void> {
    const nearby = 'LockLockPage.bluetoothNearbyErr';
    if (!(await this.ble.checkBluetoothAvailability()))
      throw this.run.failureOf('ETTO102', 'LockLockPage.enableBluetooth', nearby);
    const { lockData, lockMac } = await this.findAccess();
    tell('sending');
    try {
      await this.move(isLocking, () => this.ble.tongTongOperateLock(isLocking, lockData, lockMac));
    } catch (error) {
      const { message } = (error ?? {}) as Partial<Error>;
      throw this.run.failureOf(message ? `ETTO103 - ${message}` : 'ETTO103', 'common.error', nearby);
    }
    const action = `${isLocking ? 'locked' : 'unlocked'} using bluetooth`;
    this.ask(TT_API_INTENTS.GATEWAY_BLE, { action }, QUIETLY).then(
      () => this.log(isLocking ? 'LOCKED_USING_BLUETOOTH' : 'UNLOCKED_USING_BLUETOOTH'),
      () => undefined,
    );
  }

  private async findAccess(): Promise<VendorLockRecord> {
    try {
      this.access = await this.cloud.findLock(this.lock.qd_id, QUIETLY);
    } catch (failure) {
      // Without internet, what the cloud said before still opens the lock.
      if ((failure as LockCloudFailure).status || !this.access)
        throw this.run.failureOf('ETTO101', 'LockLockPage.noInternet', 'LockLockPage.noInternetDesc');
    }
    if (!this.access) throw this.run.failureOf('ETTO1033', 'common.error', 'LockTaskComponent.lockNotFound');
    return this.access;
  }

  /** Its keys are other ones now. */
  renewAccess = () => this.findAccess().catch(() => undefined);

  /** Nobody knows how it stands; an answer that is on its way tells only how it stood. */
  private forget() {
    this.status = this.question = undefined;
    this.timers.forEach(clearTimeout);
    this.timers = [];
  }

  /** From now on it stands like this, or as nobody could tell, until it is asked again. */
  private know(status?: 'LOCKED' | 'UNLOCKED', asked = ASKED) {
    this.forget();
    this.status = status;
    if (!this.run.screen.isOpen) return;
    // What came of a command is corrected in its place: "Unlock" would come to lie where "Go Back" is.
    if (status && ['done', 'success'].includes(this.run.step)) this.run.succeed(status === 'LOCKED');
    this.timers = [
      setTimeout(() => void this.readStatus(), asked),
      setTimeout(() => (this.status = undefined), HOLDS),
    ];
  }

  /** Nobody has asked for this: a failure is no more than a note on the screen. */
  private async readStatus(isOpening = false): Promise<void> {
    const question = (this.question = {});
    let trouble: Trouble | undefined;
    let status: 'LOCKED' | 'UNLOCKED' | undefined;
    let isAnswered = true;
    let asked: number | undefined;
    try {
      const reply = await this.ask<{ state?: number } | null>(TT_API_INTENTS.LOCK_CURRENT_STATE, {}, QUIETLY);
      if (reply?.state === 0) status = 'LOCKED';
      if (reply?.state === 1) status = 'UNLOCKED';
      if (status && isOpening) this.log(`${status}_USING_GATEWAY`);
    } catch (failure) {
      trouble = GATEWAY_TROUBLES[(failure as LockCloudFailure).code as keyof typeof GATEWAY_TROUBLES];
      isAnswered = !!trouble;
      if (!(failure as LockCloudFailure).status) asked = ASKED_AGAIN;
      if (trouble && isOpening) this.cloud.log(trouble.event, this.lock.qd_id);
    }
    if (question !== this.question) return;
    this.know(status, asked);
    if (isAnswered) this.gatewayTrouble = trouble;
  }

  /** Reads the battery and the admin passcode. Only a user who asks for it is asked to switch Bluetooth on. */
  async readLock(isAskedFor = false): Promise<void> {
    this.isReadingBattery = true;
    if (this.battery === undefined) void this.askCloudForBattery();
    await Promise.race([this.readOverBluetooth(isAskedFor).catch(() => undefined), delay(PATIENCE)]);
    this.isReadingBattery = false;
  }

  private async readOverBluetooth(isAskedFor: boolean): Promise<void> {
    if (!isAskedFor) await bleCentral.isEnabled();
    else if (!(await this.ble.checkBluetoothAvailability())) return;
    this.access = await this.cloud.findLock(this.lock.qd_id, isAskedFor ? {} : QUIETLY);
    if (!this.access || !this.run.screen.isOpen) return;
    const { lockData, lockMac } = this.access;
    const { battery_level } = await this.ble.tongTongLockBattery(lockData, lockMac);
    if (typeof battery_level === 'number') {
      this.battery = battery_level;
      this.local.setLockBatteryLevel(battery_level, this.lock.qd_id, Date.now());
    }
    if (!this.run.screen.isOpen) return;
    const { isSupported, adminpasscode } = await this.ble.tongTongGetAdminPasscode(lockData, lockMac);
    if (isSupported === 'true' || isSupported === 1) this.adminPasscode = adminpasscode;
  }

  private async askCloudForBattery(): Promise<void> {
    const reply = await this.ask<{ electricQuantity?: number } | null>(
      TT_API_INTENTS.LOCK_BATTERY,
      {},
      QUIETLY,
    ).catch(() => null);
    if (reply?.electricQuantity) this.battery = reply.electricQuantity;
  }

  /** A frozen lock opens to nobody. One order waits for the other, so that the last tap and the last word agree. */
  freeze = (isFrozen: boolean) =>
    (isFrozen ? this.freezing : this.unfreezing).run(
      () => (this.frozen = this.frozen.then(() => this.setFrozen(isFrozen))),
    );

  private async setFrozen(isFrozen: boolean): Promise<void> {
    try {
      await this.ask(isFrozen ? TT_API_INTENTS.FREEZE_LOCK : TT_API_INTENTS.UNFREEZE_LOCK);
      void this.toasts.bottomToast_Long(this.text(isFrozen ? 'freezeSuccess' : 'unFreezeSuccess'));
      this.log(isFrozen ? 'FREEZED_LOCK' : 'UNFREEZED_LOCK');
    } catch (failure) {
      // Of all others the user has been told.
      const isOffline = !(failure as LockCloudFailure).status;
      if (isOffline) void this.toasts.bottomToast_Long(this.text('noInternetDesc'));
    }
  }

  ask = <Reply>(intent: TT_API_INTENTS, fields: object = {}, options?: RequestOptions) =>
    this.cloud.ask<Reply>(intent, { home_id: this.home_id, UDid: serverId(this.lock), ...fields }, options);

  private log = (event: keyof typeof TT_LOCK_VM_LOG) =>
    this.cloud.log(TT_LOCK_VM_LOG[event], this.lock.qd_id);
}

import { Directive, Input, inject } from '@angular/core';
import type { OnDestroy } from '@angular/core';
import { thisScreen } from '../../../core/this-screen';
import type { BluetoothFailure } from '../../../model/bluetooth-failures';
import { serverId } from '../../../model/ids';
import type { LockRecord } from '../../../model/locks';
import type { TT_API_INTENTS } from '../../../model/tables/lock-vendor';
import { BLEService } from '../../../services/links/ble.service';
import { LockCloudService, lockAmong } from '../../../services/links/lock-cloud.service';
import type { VendorLockRecord } from '../../../services/links/lock-cloud.service';
import { LocalService } from '../../../services/local.service';
import { anyText } from '../../../services/texts';
import type { TextKey } from '../../../services/texts';
import { AlertService } from '../../../services/ui/alert.service';

interface TaskFailure extends BluetoothFailure {
  /** What can be done about it; without this the user can only go. */
  retry?: () => unknown;
}

const GIVEN_UP = new Error('The task was given up');

/**
 * One thing that is done at a lock of the vendor, mostly over Bluetooth while the user stands by it. The last part of
 * a failure's code names the step. `LockTaskComponent` shows all steps but those of the task itself.
 */
@Directive()
export abstract class LockTask<Result = void> implements OnDestroy {
  protected readonly alerts = inject(AlertService);
  protected readonly ble = inject(BLEService);
  protected readonly cloud = inject(LockCloudService);
  protected readonly text = anyText();
  /** Who has left may be in another home before all is recorded. */
  private readonly home_id = inject(LocalService).getCurrentHome();
  protected readonly user = inject(LocalService).getUser()._id;
  readonly screen = thisScreen<Result>();

  @Input({ required: true }) lock_obj!: LockRecord;
  /** Hears that the home knows of something new that opens the lock. */
  @Input() changed?: () => unknown;

  step: 'form' | 'passcode' | 'enrolment' | 'busy' | 'done' | 'failed' = 'form';
  /** What it is busy with, or what is done. */
  news = '';
  failure?: TaskFailure;
  /** Records what the lock has taken in, while the cloud has refused to keep it. */
  private recordAgain?: () => Promise<void>;

  protected abstract readonly code: string;
  /** What a user can do who had Bluetooth switched off. */
  protected again: () => unknown = () => this.close();

  close = () => this.screen.close();

  ngOnDestroy() {
    if (this.recordAgain) void this.attempt(this.recordAgain);
  }

  protected busy(news: TextKey = 'LockTaskComponent.connecting') {
    this.step = 'busy';
    this.news = this.text(news);
  }

  protected finish(news: TextKey) {
    this.step = 'done';
    this.news = this.text(news);
  }

  protected refuse(reason: TextKey) {
    void this.alerts.tell('common.error', reason);
  }

  /** Does a part of the task, and shows what it fails with. */
  protected async attempt(work: () => Promise<unknown>): Promise<void> {
    try {
      await work();
    } catch (failure) {
      this.failure = failure as TaskFailure;
      this.step = 'failed';
    }
  }

  /** What opens the lock to the vendor's kit. */
  protected async access(needsBluetooth = true): Promise<VendorLockRecord> {
    this.busy();
    if (needsBluetooth && !(await this.ble.checkBluetoothAvailability()))
      throw this.trouble('102', 'LockTaskComponent.bluetoothTurnOnError', this.again);
    let locks: VendorLockRecord[];
    try {
      locks = await this.cloud.locks({ silent: true });
    } catch {
      throw this.trouble('102', 'LockTaskComponent.internetConnectionError');
    }
    const lock = lockAmong(locks, this.lock_obj.qd_id);
    if (!lock) throw this.trouble(locks.length ? '1033' : '10333', 'LockTaskComponent.lockNotFound');
    return lock;
  }

  /**
   * Has the kit reach the lock, unless the task was given up: nobody would hear of it. The kit's failures are told in
   * its own words, if it has any.
   */
  protected async kit<T>(reach: () => Promise<T>): Promise<T> {
    if (!this.screen.isOpen) throw GIVEN_UP;
    try {
      return await reach();
    } catch (error) {
      throw this.kitTrouble((error as Error | undefined)?.message);
    }
  }

  protected kitTrouble = (words?: string) =>
    this.troubleInWords('103', words || this.text('LockTaskComponent.timedoutErr'));

  /**
   * Tells the vendor's cloud what the lock has taken in, also when the user has left. The lock has it by then, so that
   * only this may be tried again.
   */
  protected record = (intent: TT_API_INTENTS, fields: object) =>
    this.tellCloud(() => this.cloud.record(intent, this.ofLock(fields), this.user, this.screen), true);

  /** Has the vendor's cloud give it to the lock by way of a gateway. */
  protected giveByGateway = (intent: TT_API_INTENTS, fields: object) =>
    this.tellCloud(() => this.ask(intent, fields, { silent: true }));

  private async tellCloud(tell: () => Promise<unknown>, isTaken = false): Promise<void> {
    const again = () => this.tellCloud(tell, isTaken);
    this.recordAgain = undefined;
    try {
      await tell();
    } catch {
      if (isTaken) this.recordAgain = again;
      else if (!this.screen.isOpen)
        void this.alerts.tell('LockLockPage.passcodes', 'LockTaskComponent.notSaved');
      const retry = () => {
        this.busy('LockTaskComponent.saving');
        return this.attempt(again);
      };
      throw this.trouble('104', 'LockTaskComponent.internetConnectionError', retry);
    }
    this.changed?.();
    this.isRecorded();
  }

  protected isRecorded() {
    this.finish('common.done');
  }

  protected ask = <Reply>(intent: TT_API_INTENTS, fields: object = {}, options?: { silent: boolean }) =>
    this.cloud.ask<Reply>(intent, this.ofLock(fields), options);

  protected ofLock = <Fields extends object>(fields: Fields) => ({
    home_id: this.home_id,
    UDid: serverId(this.lock_obj),
    ...fields,
  });

  protected trouble = (step: string, message: TextKey, retry?: () => unknown) =>
    this.troubleInWords(step, this.text(message), retry);

  private troubleInWords = (step: string, message: string, retry?: () => unknown): TaskFailure => ({
    head: this.text('common.error'),
    message,
    code: this.code + step,
    retry,
  });
}

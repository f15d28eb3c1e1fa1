import { Component } from '@angular/core';
import { macIDToDeviceId } from '../../../model/ids';
import { TT_LOCK_VM_LOG } from '../../../model/tables/locks';
import type { FoundLock } from '../../../native/lock-kit';
import { VendorSetup } from '../shared/vendor-setup';
import { VendorSetupComponent } from '../shared/vendor-setup.component';

const NOT_ADDED = ['ETLI200', 'AddTongTongPage.unableToAdd', 'AddTongTongPage.makeSureOn'] as const;

/** Adds a lock of the lock vendor. */
@Component({
  selector: 'app-add-tong-tong',
  template: '<vendor-setup [setup]="this" />',
  imports: [VendorSetupComponent],
})
export default class AddTongTongPage extends VendorSetup<FoundLock> {
  readonly picture = 'LATCH_UNIT';
  protected readonly before = { back: {}, cancel: { name: 'scan' } } as const;
  protected readonly scanFailure = [
    'ETLS200',
    'AddTongTongPage.unableToScan',
    'AddTongTongPage.checkPower',
  ] as const;

  /** What the chosen lock obeys, while the backend has refused to keep it. */
  private unsaved?: string;

  override ngOnDestroy() {
    super.ngOnDestroy();
    if (this.unsaved) void this.register(this.unsaved);
  }

  protected find = (tell: (lock: FoundLock) => void) => this.ble.tongTongScanLocks(tell);
  protected stopFinding = () => this.ble.tongTongStopScanLocks();

  choose(lock: FoundLock) {
    this.chosen = lock;
    this.step = 'name';
    void this.stopScan();
  }

  async setUp(): Promise<void> {
    this.step = 'working';
    const { address, name, version } = this.chosen;
    let lockData: string;
    try {
      ({ lockData } = await this.ble.tongTongInitLock(address, name, version));
    } catch {
      return this.fail(...NOT_ADDED, () => this.setUp());
    }
    await this.register(lockData);
  }

  /**
   * From now on the lock obeys only those who have this data: it must reach the backend, if need be at a second
   * attempt or after the user has left.
   */
  private async register(lockData: string): Promise<void> {
    this.step = 'working';
    this.unsaved = undefined;
    const device_id = macIDToDeviceId(this.chosen.address);
    const lock = { home_id: this.home_id, lockData, lockAlias: this.name, device_id };
    try {
      await this.cloud.addLock(lock, this.user, this.screen);
    } catch {
      this.unsaved = lockData;
      return this.fail(...NOT_ADDED, () => this.register(lockData));
    }
    this.cloud.log(TT_LOCK_VM_LOG.ADD_LOCK, device_id);
    this.finish();
  }
}

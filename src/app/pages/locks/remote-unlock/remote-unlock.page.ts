import { Component } from '@angular/core';
import type { LockAccess } from '../../../native/lock-kit';
import { ENDED } from '../../../services/ui/overlays';
import { SwitchTask } from '../shared/switch-task';
import { SwitchTaskComponent } from '../shared/switch-task.component';

/** Whether the lock may be unlocked through a gateway. */
@Component({
  selector: 'page-remote-unlock',
  template: '<switch-task [task]="this" />',
  imports: [SwitchTaskComponent],
})
export default class RemoteUnlockPage extends SwitchTask {
  readonly texts = 'RemoteUnlockPage';

  protected async read({ lockData, lockMac }: LockAccess) {
    return (await this.ble.tongTongGetRemoteUnlockState(lockData, lockMac)).remoteunlockstate;
  }

  protected async write({ lockData, lockMac }: LockAccess) {
    const state = this.setting(this.isOn);
    const changed = await this.ble.tongTongSetRemoteUnlockState(lockData, lockMac, state);
    const keys = this.ofLock({ lockData: changed.lockData });
    void this.untilKept(this.cloud.keepKeys(this.lock_obj.qd_id, keys, this.user));
  }

  /** The change gives the lock new keys, which must not be lost, whether or not the user has left. */
  private async untilKept(upload: Promise<unknown>): Promise<void> {
    try {
      await upload;
    } catch {
      const question = {
        title: 'RemoteUnlockPage.alert',
        message: 'RemoteUnlockPage.remoteapierror',
        ok: 'common.retry',
      } as const;
      // Of several locks that fail at the same time only one asks. Who was signed out has given nothing up.
      const answer = await this.alerts.answerTo(question);
      if (answer === 'okay' || answer === ENDED) await this.untilKept(this.cloud.keepNewKeys(this.user));
    }
  }
}

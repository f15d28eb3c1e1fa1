import { Component } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { TranslatePipe } from '@ngx-translate/core';
import type { LockAccess } from '../../../native/lock-kit';
import { LockTaskComponent } from '../shared/lock-task.component';
import { SwitchTask } from '../shared/switch-task';

/** Whether the lock may be unlocked through a gateway. */
@Component({
  selector: 'page-remote-unlock',
  templateUrl: '../shared/switch-task.html',
  imports: [
    FormsModule,
    IonItem,
    IonLabel,
    IonList,
    IonListHeader,
    IonToggle,
    LockTaskComponent,
    TranslatePipe,
  ],
})
export class RemoteUnlockPage extends SwitchTask {
  readonly texts = 'RemoteUnlockPage';

  protected async read({ lockData, lockMac }: LockAccess) {
    return (await this.ble.tongTongGetRemoteUnlockState(lockData, lockMac)).remoteunlockstate;
  }

  protected async write({ lockData, lockMac }: LockAccess) {
    const state = this.setting(this.isOn);
    const changed = await this.ble.tongTongSetRemoteUnlockState(lockData, lockMac, state);
    const keys = this.ofLock({ lockData: changed.lockData });
    void this.untilKept(this.cloud.keepKeys(this.lock_obj.qd_id, keys));
  }

  /** The change gives the lock new keys, which must not be lost, whether or not the user has left. */
  private async untilKept(upload: Promise<void>): Promise<void> {
    try {
      await upload;
    } catch {
      const question = {
        title: 'RemoteUnlockPage.alert',
        message: 'RemoteUnlockPage.remoteapierror',
        ok: 'common.retry',
      } as const;
      if (await this.alerts.confirm(question))
        await this.untilKept(this.cloud.uploadKeys(this.lock_obj.qd_id));
    }
  }
}

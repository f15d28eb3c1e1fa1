import { Component } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { TranslatePipe } from '@ngx-translate/core';
import { TT_API_INTENTS } from '../../../model/tables/lock-vendor';
import { TT_LOCK_VM_LOG } from '../../../model/tables/locks';
import type { LockAccess } from '../../../native/lock-kit';
import { LockTaskComponent } from '../shared/lock-task.component';
import { SwitchTask } from '../shared/switch-task';

/** Whether the lock may be unlocked through a gateway. */
@Component({
  selector: 'page-remote-unlock',
  templateUrl: '../shared/switch-task.html',
  styleUrl: '../shared/lock-form.css',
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
    void this.keepAccess(changed.lockData);
  }

  /** The change gives the lock new keys. Those who don't have them can't reach it any more. */
  private async keepAccess(lockData: string): Promise<void> {
    try {
      await this.ask(TT_API_INTENTS.UPDATELOCKDATA, { lockData }, { silent: true });
      this.cloud.log(TT_LOCK_VM_LOG.UPDATE_LOCK_DATA, this.lock_obj.qd_id);
    } catch {
      void this.alerts.showAlert(
        this.text('RemoteUnlockPage.alert'),
        this.text('RemoteUnlockPage.remoteapierror'),
      );
    }
  }
}

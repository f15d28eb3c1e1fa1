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

/** Whether the lock makes sounds. On Android the kit speaks of silence instead. */
@Component({
  selector: 'page-lock-sound',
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
export class LockSoundPage extends SwitchTask {
  readonly texts = 'LockSoundPage';

  protected async read({ lockData, lockMac }: LockAccess) {
    const { audiostate } = await this.ble.tongTongGetLockAudio(lockData, lockMac);
    return this.platform.isIos ? audiostate : !audiostate;
  }

  protected write({ lockData, lockMac }: LockAccess) {
    const state = this.setting(this.platform.isIos ? this.isOn : !this.isOn);
    return this.ble.tongTongSetLockAudio(state, lockData, lockMac);
  }
}

import { Component } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { IonRadio } from '@ionic/angular/ion-radio';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import { TranslatePipe } from '@ngx-translate/core';
import { TT_API_INTENTS } from '../../../model/tables/lock-vendor';
import { TT_LOCK_VM_LOG } from '../../../model/tables/locks';
import { LockTask } from '../shared/lock-task';
import { LockTaskComponent } from '../shared/lock-task.component';

const SHORTEST = 5;
/** The app has told the lock itself. */
const BY_APP = 1;

/** After how many seconds the lock locks itself again. */
@Component({
  selector: 'app-auto-locktime',
  templateUrl: './auto-lock-time.page.html',
  imports: [
    FormsModule,
    IonInput,
    IonItem,
    IonLabel,
    IonList,
    IonListHeader,
    IonRadio,
    IonRadioGroup,
    LockTaskComponent,
    TranslatePipe,
  ],
})
export default class AutoLockTimePage extends LockTask {
  protected readonly code = 'ETTSAL';
  protected choice?: number | 'custom';
  protected custom: number | null = null;

  protected get seconds() {
    return this.choice === 'custom' ? this.custom : this.choice;
  }

  protected formDone() {
    const seconds = this.seconds!;
    if (seconds < SHORTEST)
      return void this.alerts.tell('AutoLockTimePage.invalid', 'AutoLockTimePage.tooShort');
    void this.attempt(() => this.setTime(seconds));
  }

  private async setTime(seconds: number): Promise<void> {
    const { lockData, lockMac } = await this.access();
    const answer = await this.kit(() => this.ble.tongTongSetAutoLockTime(seconds, lockData, lockMac));
    if (answer?.status === 'error') throw this.kitTrouble(answer.error);
    this.busy('LockTaskComponent.saving');
    this.cloud.log(TT_LOCK_VM_LOG.SET_AUTOLOCKTIME, this.lock_obj.qd_id);
    await this.record(TT_API_INTENTS.SET_AUTOLOCKTIME, { type: BY_APP, seconds });
  }

  protected override isRecorded() {
    this.finish('AutoLockTimePage.autolockdone');
  }
}

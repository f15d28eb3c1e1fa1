import { DatePipe } from '@angular/common';
import { Component, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { TranslatePipe } from '@ngx-translate/core';
import type { LockAccess } from '../../../native/lock-kit';
import { Platform } from '../../../native/platform';
import { LockTask } from '../shared/lock-task';
import { LockTaskComponent } from '../shared/lock-task.component';

/** Sets the lock's clock to the phone's. */
@Component({
  selector: 'page-calibrate-lock',
  templateUrl: './calibrate-lock.page.html',
  imports: [DatePipe, IonItem, IonLabel, IonList, IonListHeader, LockTaskComponent, TranslatePipe],
})
export default class CalibrateLockPage extends LockTask implements OnInit {
  private readonly platform = inject(Platform);

  protected readonly code = 'ETTGL';
  /** Nothing when the lock doesn't know what time it is. */
  protected lockTime?: Date;
  private lock!: LockAccess;

  ngOnInit() {
    void this.attempt(async () => {
      this.lock = await this.access();
      const { lockData, lockMac } = this.lock;
      const answer = await this.kit(() => this.ble.tongTongGetLockTime(lockData, lockMac));
      const time = new Date(Number(answer?.timestamp || NaN));
      if (!isNaN(time.getTime())) this.lockTime = time;
      this.step = 'form';
    });
  }

  protected calibrateLockTime() {
    this.busy('LockTaskComponent.saving');
    void this.attempt(async () => {
      const now = this.platform.isIos ? String(Date.now()) : Date.now();
      try {
        await this.ble.tongTongSetLockTime(now, this.lock.lockData, this.lock.lockMac);
      } catch {
        throw this.trouble('102', 'LockTaskComponent.bluetoothTurnOnError', this.again);
      }
      this.finish('CalibrateLockPage.calibratedone');
    });
  }
}

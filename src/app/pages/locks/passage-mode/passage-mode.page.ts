import { Component, Input } from '@angular/core';
import type { OnInit } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { TranslatePipe } from '@ngx-translate/core';
import { isReady, passageForm, passageRecord } from '../../../model/passage-mode';
import type { PassageForm, PassageModeConfig } from '../../../model/passage-mode';
import { TT_API_INTENTS } from '../../../model/tables/lock-vendor';
import type { LockAccess } from '../../../native/lock-kit';
import { WeekdaysComponent } from '../../../shared/weekdays.component';
import { LockTaskComponent } from '../shared/lock-task.component';
import { SettingTask } from '../shared/setting-task';

const BY_APP = 1;
const BY_GATEWAY = 2;

/** When the lock stays open until somebody closes it by hand. */
@Component({
  selector: 'page-passage-mode',
  templateUrl: './passage-mode.page.html',
  styleUrl: './passage-mode.page.css',
  imports: [
    FormsModule,
    IonItem,
    IonLabel,
    IonList,
    IonListHeader,
    IonSelect,
    IonSelectOption,
    IonToggle,
    LockTaskComponent,
    TranslatePipe,
    WeekdaysComponent,
  ],
})
export default class PassageModePage extends SettingTask implements OnInit {
  @Input() gateway_flag = false;

  protected form!: PassageForm;
  protected readonly hours = Array.from({ length: 24 }, (_, hour) => String(hour).padStart(2, '0'));
  protected readonly isReady = isReady;
  private lock!: LockAccess;

  ngOnInit() {
    void this.attempt(async () => {
      this.lock = await this.access(false);
      try {
        this.form = passageForm(await this.ask<PassageModeConfig>(TT_API_INTENTS.GETPASSAGEMODE));
      } catch {
        throw { ...this.trouble('', 'LockTaskComponent.timedoutErr'), code: 'ETTLPM101' };
      }
      this.step = 'form';
    });
  }

  protected saveMode() {
    const record = passageRecord(this.form);
    void this.save(async () => {
      const intent = TT_API_INTENTS.CONFIGPASSAGEMODE;
      if (this.gateway_flag) return this.ask(intent, { ...record, type: BY_GATEWAY });
      await this.kit(() => this.tellLock(record));
      // The door stands open by now: that must not be told as a failure, even if the user gives up the recording.
      const recorded = this.cloud.record(intent, this.ofLock({ ...record, type: BY_APP }), this.user);
      return recorded.catch(() => undefined);
    }, 'PassageModePage.success');
  }

  private tellLock({ startDate, endDate, weekDays }: PassageModeConfig) {
    const { lockData, lockMac } = this.lock;
    return this.form.isOn
      ? this.ble.tongTongSetPassageMode(startDate, endDate, weekDays!, lockData, lockMac)
      : this.ble.tongTongClearPassageMode(lockData, lockMac);
  }
}

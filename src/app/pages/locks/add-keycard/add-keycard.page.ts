import { Component } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { cardOutline, lockClosedOutline } from 'ionicons/icons';
import type { Period } from '../../../model/lock-credentials';
import { TT_API_INTENTS } from '../../../model/tables/lock-vendor';
import { TT_LOCK_VM_LOG } from '../../../model/tables/locks';
import type { EnrolmentReport } from '../../../native/lock-kit';
import { Enrolment } from '../shared/enrolment';
import { EnrolmentFormComponent } from '../shared/enrolment-form.component';
import { LockTaskComponent } from '../shared/lock-task.component';

/** The app has read the card itself, not a reader at a gateway. */
const BY_APP = 1;

@Component({
  selector: 'app-add-keycard',
  templateUrl: './add-keycard.page.html',
  styleUrls: ['../../../shared/setup-screens.css', './add-keycard.page.css'],
  imports: [EnrolmentFormComponent, IonIcon, LockTaskComponent, TranslatePipe],
})
export default class AddKeycardPage extends Enrolment {
  name = 'My Key Card';
  protected readonly noName = 'AddKeycardPage.keycardNameErr';

  constructor() {
    super();
    addIcons({ cardOutline, lockClosedOutline });
  }

  protected async enrol({ start, end }: Period) {
    const { lockData, lockMac } = await this.access();
    const hear = (report: EnrolmentReport) => void this.attempt(() => this.hear(report, { start, end }));
    await this.kit(() => this.ble.tongTongAddKeyCard(start, end, lockData, lockMac, hear));
  }

  private async hear({ status, cardNum, error }: EnrolmentReport, { start, end }: Period): Promise<void> {
    if (status === 'error') throw this.kitTrouble(error);
    if (status === 'entered') this.step = 'enrolment';
    if (status !== 'collected' || !cardNum) return;
    this.cloud.log(TT_LOCK_VM_LOG.ADD_KEYCARD, this.lock_obj.qd_id);
    this.busy('LockTaskComponent.saving');
    await this.record(TT_API_INTENTS.ADD_KEYCARD, {
      cardNumber: cardNum,
      cardName: this.name,
      startDate: start,
      endDate: end,
      addType: BY_APP,
    });
  }

  protected override isRecorded() {
    this.finish('AddKeycardPage.done');
  }
}

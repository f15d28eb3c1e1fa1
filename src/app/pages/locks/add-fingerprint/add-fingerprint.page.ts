import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { Period } from '../../../model/lock-credentials';
import { TT_API_INTENTS } from '../../../model/tables/lock-vendor';
import { TT_LOCK_VM_LOG } from '../../../model/tables/locks';
import type { EnrolmentReport } from '../../../native/lock-kit';
import { Enrolment } from '../shared/enrolment';
import { EnrolmentFormComponent } from '../shared/enrolment-form.component';
import { LockTaskComponent } from '../shared/lock-task.component';
import { FingerprintDrawingComponent } from './fingerprint-drawing.component';

@Component({
  selector: 'app-add-fingerprint',
  templateUrl: './add-fingerprint.page.html',
  styleUrl: '../../../shared/setup-screens.css',
  imports: [EnrolmentFormComponent, FingerprintDrawingComponent, LockTaskComponent, TranslatePipe],
})
export default class AddFingerprintPage extends Enrolment {
  name = 'My Fingerprint';
  protected readonly noName = 'AddFingerprintPage.fingerprintNameErr';
  /** How often the lock wants the finger, and how often it had it. */
  protected presses = { wanted: 4, done: 0 };

  protected async enrol({ start, end }: Period) {
    const { lockData, lockMac } = await this.access();
    this.presses.done = 0;
    this.step = 'enrolment';
    const hear = (report: EnrolmentReport) => void this.attempt(() => this.hear(report, { start, end }));
    await this.kit(() => this.ble.tongTongAddFingerprint(start, end, lockData, lockMac, hear));
  }

  private async hear(report: EnrolmentReport, { start, end }: Period): Promise<void> {
    const { status, totalCount, currentCount, fingerprintNumber, error } = report;
    if (status === 'error') throw this.kitTrouble(error);
    if (status === 'add') this.presses = { wanted: totalCount || this.presses.wanted, done: 0 };
    else this.presses.done = currentCount ?? this.presses.done;
    if (status !== 'finished') return;
    this.cloud.log(TT_LOCK_VM_LOG.ADD_FINGERPRINT, this.lock_obj.qd_id);
    this.busy('LockTaskComponent.saving');
    await this.record(TT_API_INTENTS.ADD_FINGERPRINT, {
      fingerprintNumber,
      fingerprintName: this.name,
      startDate: start,
      endDate: end,
    });
  }
}

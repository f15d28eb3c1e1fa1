import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { TranslatePipe } from '@ngx-translate/core';
import { PASSCODE_FOR_EVER, newValidity, periodOf } from '../../../model/lock-credentials';
import type { Period } from '../../../model/lock-credentials';
import { TT_API_INTENTS, TT_PASSCODE_VALIDITY_TYPES } from '../../../model/tables/lock-vendor';
import { TT_LOCK_VM_LOG } from '../../../model/tables/locks';
import type { LockCloudFailure } from '../../../services/links/lock-cloud.service';
import { ClipboardService } from '../../../services/ui/clipboard.service';
import { LockTaskComponent } from '../shared/lock-task.component';
import { PasscodeFieldComponent } from '../shared/passcode-field.component';
import { PasscodeTask } from '../shared/passcode-task';
import { ValidityComponent } from '../shared/validity.component';

const SIX_HOURS = 21_600_000;

function inTenYears() {
  const day = new Date();
  day.setUTCFullYear(day.getUTCFullYear() + 10);
  return day.toISOString().slice(0, 10);
}

/** A passcode of the user's own, or one from the vendor's cloud that opens the lock a single time. */
@Component({
  selector: 'app-add-passcode',
  templateUrl: './add-passcode.page.html',
  styles: '.tools { text-align: center }',
  imports: [
    FormsModule,
    IonButton,
    IonInput,
    IonItem,
    IonLabel,
    IonList,
    IonListHeader,
    LockTaskComponent,
    PasscodeFieldComponent,
    TranslatePipe,
    ValidityComponent,
  ],
})
export default class AddPassscodePage extends PasscodeTask {
  private readonly clipboard = inject(ClipboardService);

  protected name = 'My Passcode';
  protected readonly validity = newValidity();
  protected readonly lastDay = inTenYears();
  private period!: Period;

  protected next() {
    if (this.step === 'passcode') return this.give();
    if (this.validity.kind === 'once') return void this.attempt(() => this.generate());
    const period = periodOf(this.validity, PASSCODE_FOR_EVER);
    if (typeof period === 'string') return this.refuse(`ValidityComponent.${period}`);
    this.period = period;
    this.step = 'passcode';
  }

  protected order() {
    const { passcode } = this;
    const { start, end } = this.period;
    return {
      intent: TT_API_INTENTS.ADD_PASSCODE,
      fields: { keyboardPwd: passcode, keyboardPwdName: this.name, startDate: start, endDate: end },
      giver: 'addType' as const,
      event: TT_LOCK_VM_LOG.GENERATE_PASSCODE,
      write: (lockData: string, lockMac: string) =>
        this.ble.tongTongAddPasscode(passcode, start, end, lockData, lockMac, () => undefined),
    };
  }

  /** The lock works such passcodes out by itself: nothing has to reach it. */
  private async generate(): Promise<void> {
    this.busy('PasscodeFieldComponent.fetching');
    const now = Date.now();
    const order = {
      keyboardPwdName: `OTP${now}`,
      keyboardPwdType: TT_PASSCODE_VALIDITY_TYPES.ONE_TIME,
      startDate: now,
      endDate: now + SIX_HOURS,
    };
    let reply: { keyboardPwd?: string | number };
    try {
      reply = await this.ask(TT_API_INTENTS.GENERATE_PASSCODE, order, { silent: true });
    } catch (failure) {
      const { message } = ((failure as LockCloudFailure).error ?? {}) as { message?: string };
      throw this.notGenerated('ETTPC1036', message ?? this.text('LockTaskComponent.internetConnectionError'));
    }
    if (!reply?.keyboardPwd)
      throw this.notGenerated('ETTPC1035', this.text('AddPassscodePage.passcodeGenErr'));
    this.passcode = String(reply.keyboardPwd);
    this.cloud.log(TT_LOCK_VM_LOG.GENERATE_PASSCODE, this.lock_obj.qd_id);
    this.changed?.();
    this.isRecorded();
  }

  private notGenerated = (code: string, message: string) => ({
    head: this.text('common.error'),
    message,
    code,
  });

  protected copyPassCode = () => this.clipboard.copyText(this.passcode, 'AddPassscodePage.copied');
}

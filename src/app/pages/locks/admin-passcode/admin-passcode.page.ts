import { Component, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { TT_API_INTENTS } from '../../../model/tables/lock-vendor';
import { TT_LOCK_VM_LOG } from '../../../model/tables/locks';
import { onBackButton } from '../../../shared/back-button';
import { LockTaskComponent } from '../shared/lock-task.component';
import { PasscodeFieldComponent } from '../shared/passcode-field.component';
import { PasscodeTask } from '../shared/passcode-task';

/** Changes the passcode that opens the lock for its owner. Hands back the new one. */
@Component({
  selector: 'app-admin-passcode',
  template: `
    <lock-task
      action="common.next"
      [task]="this"
      [title]="'AdminPasscodePage.title' | translate"
      (act)="give()"
    >
      @if (step === 'form' || step === 'done') {
        <passcode-field [task]="this" />
      }
    </lock-task>
  `,
  imports: [LockTaskComponent, PasscodeFieldComponent, TranslatePipe],
})
export default class AdminPasscodePage extends PasscodeTask<string> {
  @Input() set admin_passcode(passcode: string | undefined) {
    this.passcode = passcode ?? '';
  }

  /** What the lock has taken, whether or not the home knows of it. */
  private taken?: string;

  override close = () => this.screen.close(this.taken);

  constructor() {
    super();
    onBackButton(this.close);
  }

  protected order() {
    const { passcode } = this;
    return {
      intent: TT_API_INTENTS.MODIFY_ADMIN_PASSCODE,
      fields: { password: passcode },
      giver: 'changeType' as const,
      event: TT_LOCK_VM_LOG.MODIFY_ADMIN_PASSCODE,
      write: async (lockData: string, lockMac: string) => {
        await this.ble.tongTongModifyAdminPasscode(lockData, lockMac, passcode, () => undefined);
        this.taken = passcode;
      },
    };
  }

  protected override isRecorded() {
    this.taken = this.passcode;
    super.isRecorded();
  }
}

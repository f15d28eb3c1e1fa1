import { Directive, inject } from '@angular/core';
import { Platform } from '../../../native/platform';
import type { TextKey } from '../../../services/texts';
import { ToastService } from '../../../services/ui/toast.service';
import { Sending } from '../../../shared/sending/sending';
import { LockTask } from './lock-task';

/** Changes a setting that the user sees as it is now. */
@Directive()
export abstract class SettingTask extends LockTask {
  protected readonly platform = inject(Platform);
  private readonly toasts = inject(ToastService);

  protected readonly code: string = 'ETTGLA';
  readonly saving = new Sending();

  /** Tells whether it went well; then the task is over. */
  protected save(work: () => Promise<unknown>, success: TextKey): Promise<boolean | undefined> {
    return this.saving.run(async () => {
      try {
        await work();
      } catch {
        void this.toasts.bottomToast_Long(this.text('LockTaskComponent.notSaved'));
        return false;
      }
      await this.toasts.bottomToast_Long(this.text(success));
      await this.close();
      return true;
    });
  }
}

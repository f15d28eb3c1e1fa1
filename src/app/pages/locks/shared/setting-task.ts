import { Directive, inject } from '@angular/core';
import type { OnDestroy } from '@angular/core';
import { Platform } from '../../../native/platform';
import { ToastService } from '../../../services/ui/toast.service';
import { LockTask } from './lock-task';

/** Changes a setting that the user sees as it is now. */
@Directive()
export abstract class SettingTask extends LockTask implements OnDestroy {
  protected readonly platform = inject(Platform);
  private readonly toasts = inject(ToastService);

  protected readonly code: string = 'ETTGLA';
  isSaving = false;
  private isOpen = true;

  ngOnDestroy() {
    this.isOpen = false;
  }

  /** Tells whether it went well; then the task is over. */
  protected async save(work: () => Promise<unknown>, success: string): Promise<boolean> {
    this.isSaving = true;
    try {
      await work();
    } catch {
      void this.toasts.bottomToast_Long(this.text('LockTaskComponent.notSaved'));
      return false;
    } finally {
      this.isSaving = false;
    }
    await this.toasts.bottomToast_Long(this.text(success));
    // Who has left meanwhile would lose the screen below.
    if (this.isOpen) void this.close();
    return true;
  }
}

/*
 * Copies text through the native clipboard helper and reports the outcome in a toast at the
 * bottom.
 */
import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { copyToClipboard } from '../../native/clipboard';
import type { TextKey } from '../texts';
import { ToastService } from './toast.service';

@Injectable({ providedIn: 'root' })
export class ClipboardService {
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);

  /** Copies a text and tells whether it worked. */
  async copyText(text: string, copied?: TextKey): Promise<void> {
    // Both outcomes become a translated message, so a failed copy is shown to the user and not
    // thrown at the caller.
    const message = await copyToClipboard(text).then(
      () => this.translate.instant(copied ?? 'SwitchStatsPage.copied'),
      () => this.translate.instant('SwitchStatsPage.failtocopy'),
    );
    // The length follows from whether the caller gave its own key, not from success: 1500 ms with
    // one, 2500 ms without.
    void (copied ? this.toasts.bottomToast_Short(message) : this.toasts.bottomToast_Long(message));
  }
}

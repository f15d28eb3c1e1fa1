import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { copyToClipboard } from '../../native/clipboard';
import { ToastService } from './toast.service';

@Injectable({ providedIn: 'root' })
export class ClipboardService {
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);

  /** Copies a text and tells whether it worked. */
  async copyText(text: string, copied = 'SwitchStatsPage.copied'): Promise<void> {
    const message = await copyToClipboard(text).then(
      () => this.translate.instant(copied),
      () => this.translate.instant('SwitchStatsPage.failtocopy'),
    );
    void this.toasts.bottomToast_Long(message);
  }
}

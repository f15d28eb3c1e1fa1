import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { failureTexts } from '../../services/data/failure-text';
import type { RequestFailure } from '../../services/data/http.service';
import { AlertService } from '../../services/ui/alert.service';

/** Tells why an account request was refused. */
@Injectable({ providedIn: 'root' })
export class AccountFailure {
  private readonly alerts = inject(AlertService);
  private readonly translate = inject(TranslateService);

  readonly tell = (failure: RequestFailure) => {
    const { message, err } = failureTexts(failure);
    const text = message ?? err ?? this.translate.instant('common.unknownError');
    void this.alerts.showAlert(this.translate.instant('common.error'), text);
  };
}

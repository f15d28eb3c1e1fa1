import { Injectable, inject } from '@angular/core';
import { failureTexts } from '../../services/data/failure-text';
import type { RequestFailure } from '../../services/data/http.service';
import { AlertService } from '../../services/ui/alert.service';

/** Tells why an account request was refused. */
@Injectable({ providedIn: 'root' })
export class AccountFailure {
  private readonly alerts = inject(AlertService);

  readonly tell = (failure: RequestFailure) => {
    const { message, err } = failureTexts(failure);
    this.show(message ?? err);
  };

  /** The same for sign-up and the profile, where either reason stands in quotes. */
  readonly tellQuoted = ({ error }: RequestFailure) => {
    const { message, err } = Object(error) as { message?: unknown; err?: unknown };
    const reason = message || err;
    this.show(reason ? JSON.stringify(reason) : undefined);
  };

  private show(reason: string | undefined) {
    void this.alerts.tell('common.error', reason ? { text: reason } : 'common.unknownError');
  }
}

import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { AlertService } from '../services/ui/alert.service';
import { NavigationService } from './navigation.service';
import type { OpenSteps } from './navigation.service';

/** The way out of a set-up of several steps. */
@Injectable({ providedIn: 'root' })
export class SetupExit {
  private readonly alerts = inject(AlertService);
  private readonly navigation = inject(NavigationService);
  private readonly translate = inject(TranslateService);

  /** Asks whether to leave, and leaves. `question` is the key of what is asked. */
  ask(steps?: OpenSteps, alone: 0 | 'DIE' = 0, question = 'common.exitText') {
    const text = (key: string) => this.translate.instant(`common.${key}`);
    void this.alerts.showConfirm(
      text('exitSet'),
      this.translate.instant(question),
      text('continue'),
      text('exit'),
      () => undefined,
      () => this.leave(steps, alone),
    );
  }

  /** Closes all steps. One without a list closes itself with the result `alone`: on "DIE" the step beneath goes too. */
  async leave(steps?: OpenSteps, alone: 0 | 'DIE' = 0): Promise<void> {
    if (steps) await this.navigation.closeSteps(steps);
    else await this.navigation.close(alone);
  }
}

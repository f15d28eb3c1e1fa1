import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { build } from '../../../model/build-settings';
import { googleSignIn } from '../../../native/google-sign-in';
import type { GoogleAccount } from '../../../native/google-sign-in';
import { Platform } from '../../../native/platform';
import { DataService } from '../../../services/data/data.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import { AssistantIntroComponent } from '../shared/assistant-intro.component';

/** What the Google Assistant can be asked for, and the link to the user's Google account. */
@Component({
  selector: 'page-settings-google',
  templateUrl: './settings-google.page.html',
  styleUrl: './settings-google.page.css',
  imports: [AssistantIntroComponent, IonButton, IonSpinner, TranslatePipe],
})
export class SettingsGooglePage {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly platform = inject(Platform);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);

  /** Whether a Google account is linked; -1 until the backend has told. */
  protected acc_exists: -1 | 0 | 1 = -1;
  protected google_account: { email?: string; name?: string } = {};
  protected isLinking = false;

  constructor() {
    this.checkGoogleLinkStatus();
  }

  protected async linkGoogle() {
    this.isLinking = true;
    try {
      const account = await googleSignIn.login(build.google_sign_in);
      if (account.serverAuthCode && (account.idToken || !this.platform.isIos)) await this.link(account);
      else this.tellFailure();
    } catch {
      this.tellFailure();
    } finally {
      this.isLinking = false;
      googleSignIn.disconnect().catch(() => undefined);
    }
  }

  protected unlinkGoogle() {
    void this.alerts.showConfirm(
      this.text('sure'),
      this.text('sureText'),
      this.translate.instant('common.cancel'),
      this.text('unlink'),
      () => undefined,
      () =>
        this.data.postUnlinkGoogleAccount({}, () => {
          this.acc_exists = 0;
          this.google_account = {};
          void this.toasts.bottomToast_Short(this.text('unlinked'));
        }),
    );
  }

  private checkGoogleLinkStatus() {
    this.data.getCheckGoogleLinkStatus((accounts) => {
      const [linked] = accounts ?? [];
      if (linked?.google_account) {
        this.acc_exists = 1;
        this.google_account = linked.google_account;
      } else if (accounts && !linked) this.acc_exists = 0;
    });
  }

  /** A refusal is told where the request is made. */
  private link({ email, displayName, ...account }: GoogleAccount): Promise<void> {
    const request = {
      code: account.serverAuthCode,
      client: this.platform.isIos ? 'ios' : 'android',
      id_token: account.idToken,
      refresh_token: account.refreshToken,
      access_token: account.accessToken,
    };
    return new Promise((done) => {
      const keep = () => {
        this.acc_exists = 1;
        this.google_account = { email, name: displayName };
        void this.toasts.bottomToast_Short(this.text('linked'));
        done();
      };
      this.data.postLinkGoogleAccount(request, keep, () => done());
    });
  }

  private tellFailure() {
    void this.alerts.showAlert(this.translate.instant('common.opps'), this.text('error'));
  }

  private text = (key: string): string => this.translate.instant(`SettingsGooglePage.${key}`);
}

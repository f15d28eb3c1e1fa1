import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslatePipe } from '@ngx-translate/core';
import { build } from '../../../model/build-settings';
import { googleSignIn } from '../../../native/google-sign-in';
import type { GoogleAccount } from '../../../native/google-sign-in';
import { Platform } from '../../../native/platform';
import { reading } from '../../../services/data/reading';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { textsOf } from '../../../services/texts';
import { Sending, SendsDirective } from '../../../shared/sending/sending';
import { DataService } from '../../../services/data/data.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import { AssistantIntroComponent } from '../shared/assistant-intro.component';

interface LinkedAccount {
  email?: string;
  name?: string;
}

/** What the Google Assistant can be asked for, and the link to the user's Google account. */
@Component({
  selector: 'page-settings-google',
  templateUrl: './settings-google.page.html',
  styleUrl: './settings-google.page.css',
  imports: [AssistantIntroComponent, IonButton, ReadStateComponent, SendsDirective, TranslatePipe],
})
export default class SettingsGooglePage {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly platform = inject(Platform);
  private readonly toasts = inject(ToastService);
  private readonly text = textsOf('SettingsGooglePage');

  /** The linked Google account, if there is one. */
  protected readonly link = reading<{ account?: LinkedAccount }>((ok, err) =>
    this.data.getCheckGoogleLinkStatus((accounts) => ok({ account: accounts[0]?.google_account }), err),
  );
  protected readonly changing = new Sending();

  protected linkGoogle(link: { account?: LinkedAccount }) {
    return this.changing.run(async () => {
      try {
        const account = await googleSignIn.login(build.google_sign_in);
        if (account.serverAuthCode && (account.idToken || !this.platform.isIos))
          await this.keep(link, account);
        else this.tellFailure();
      } catch {
        this.tellFailure();
      } finally {
        googleSignIn.disconnect().catch(() => undefined);
      }
    });
  }

  protected unlinkGoogle(link: { account?: LinkedAccount }) {
    return this.changing.run(async () => {
      const question = {
        title: 'SettingsGooglePage.sure',
        message: 'SettingsGooglePage.sureText',
        ok: 'SettingsGooglePage.unlink',
      } as const;
      if (!(await this.alerts.confirm(question))) return;
      if ((await this.data.ask.postUnlinkGoogleAccount({})) === undefined) return;
      link.account = undefined;
      void this.toasts.bottomToast_Short(this.text('unlinked'));
    });
  }

  /** A refusal is told where the request is made. */
  private async keep(
    link: { account?: LinkedAccount },
    { email, displayName, ...account }: GoogleAccount,
  ): Promise<void> {
    const request = {
      code: account.serverAuthCode,
      client: this.platform.isIos ? 'ios' : 'android',
      id_token: account.idToken,
      refresh_token: account.refreshToken,
      access_token: account.accessToken,
    };
    if ((await this.data.ask.postLinkGoogleAccount(request)) === undefined) return;
    link.account = { email, name: displayName };
    void this.toasts.bottomToast_Short(this.text('linked'));
  }

  private tellFailure() {
    void this.alerts.tell('common.opps', 'SettingsGooglePage.error');
  }
}

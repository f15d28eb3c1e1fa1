import { NgTemplateOutlet } from '@angular/common';
import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { callOutline } from 'ionicons/icons';
import { AccountFailure } from '../../../core/sign-in/account-failure';
import { SignIn } from '../../../core/sign-in/sign-in.service';
import { TrueCallerOauthService } from '../../../core/sign-in/true-caller-oauth.service';
import { Sending, SendsDirective } from '../../../shared/sending/sending';
import { thisScreen } from '../../../core/this-screen';
import { NavigationService } from '../../../core/navigation.service';
import type { Fault } from '../../../model/accounts';
import { brandFlags, build, partnerId } from '../../../model/build-settings';
import { getIsExploreAppDemoInside, getPageTheme } from '../../../model/theme';
import type { LoginReply, UserLoginObject } from '../../../model/user';
import { Platform } from '../../../native/platform';
import { crashReports } from '../../../native/telemetry';
import { answerOf } from '../../../services/data/call-table';
import type { Err, Ok } from '../../../services/data/requests';
import { DataService } from '../../../services/data/data.service';
import { TyService } from '../../../services/links/ty.service';
import { TrackingPermissionService } from '../../../services/tracking-permission.service';
import { textsOf } from '../../../services/texts';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import { goToAnyUrl } from '../../../services/web-links';
import { AccountFieldComponent } from '../shared/account-field.component';
import { OtpStepComponent } from '../shared/otp-step.component';
import { ShowPasswordComponent } from '../../../shared/show-password.component';

/** Signs a user in: by password, by a one-time code, through Truecaller, or into the demo home. */
@Component({
  selector: 'page-login',
  templateUrl: './login.page.html',
  styleUrl: './login.page.css',
  imports: [
    AccountFieldComponent,
    FormsModule,
    IonButton,
    IonContent,
    IonFooter,
    IonToolbar,
    IonIcon,
    NgTemplateOutlet,
    OtpStepComponent,
    SendsDirective,
    ShowPasswordComponent,
    TranslatePipe,
  ],
})
export default class LoginPage {
  private readonly accountFailure = inject(AccountFailure);
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly platform = inject(Platform);
  private readonly app = inject(SignIn);
  private readonly toasts = inject(ToastService);
  private readonly tracking = inject(TrackingPermissionService);
  private readonly text = textsOf('LoginPage');
  private readonly truecaller = inject(TrueCallerOauthService);
  protected readonly navigation = inject(NavigationService);

  readonly given = this.navigation.state<{ redirectToExploreAppDemo: boolean }>();
  protected readonly theme = getPageTheme('LOGIN');
  protected readonly truecaller_enabled = !!brandFlags().enable_truecaller;
  protected readonly otpLogin = brandFlags().enable_otp_login ?? {};
  protected readonly showsDemo = !(
    build.DConsts.themeConfig?.misc?.['dont_show_explore_app_demo'] ||
    build.DConsts['hide_explore_app_demo'] ||
    getIsExploreAppDemoInside()
  );

  private readonly screen = thisScreen();
  protected readonly sending = new Sending();
  /** The last one to sign in by Truecaller: of an earlier one nobody waits for the answer. */
  private attempt?: object;
  protected registerCredentials = { email: '', password: '', pass: '', pass1: '' };
  protected show_password = false;
  protected fault?: Fault;
  /** Signing in by one-time code rather than by password. */
  protected isOtpMode = this.otpLogin.strict === true;
  protected Otp_login_step: 1 | 2 | 3 = 1;
  /** The code's digits as typed: a number would lose a leading 0. */
  protected otp_for_login = '';
  private password_flag = false;
  private loginData?: LoginReply;

  constructor() {
    addIcons({ 'call-outline': callOutline });
    const asksForDemo = inject(ActivatedRoute).snapshot.queryParamMap.get('d') === '1';
    if (this.given.redirectToExploreAppDemo || asksForDemo) this.loginDemo();
    // The cameras' cloud has an account of its own, which outlasts the session.
    void inject(TyService).logout();
  }

  protected get form(): 'password' | 'password or code' | 'code' | undefined {
    if (this.theme === 2 || (this.theme === 1 && this.otpLogin.value !== true)) return 'password';
    if (this.theme !== 1) return undefined;
    return this.isOtpMode ? 'code' : 'password or code';
  }

  protected login() {
    const { email, password } = this.registerCredentials;
    const request = { email, password, loginType: 'password', partner: partnerId() };
    return this.signIn<LoginReply>(
      (ok, err) => this.data.postLogin(request, ok, err),
      (reply) => this.enter(reply, request, { email: reply.user.email }),
    );
  }

  protected loginDemo() {
    const request = { ...build.DConsts.DEMO_LOGIN!, loginType: 'password' };
    return this.signIn<LoginReply>(
      (ok, err) => this.data.postLogin(request, ok, err),
      (reply) => this.enter(reply, request),
    );
  }

  protected verifyLoginByOtpOrPass() {
    if (this.registerCredentials.password.length > 1) this.login();
    else this.fault = { at: 'password', text: 'LoginPage.invalidPass' };
  }

  /** Nothing waits for it: who comes back from Truecaller without an answer signs in another way. */
  protected async handleTrueCallerLogin() {
    const attempt = (this.attempt = {});
    const isWanted = () => attempt === this.attempt && this.screen.isShown && !this.sending.isBusy;
    let reply: LoginReply | undefined;
    try {
      reply = await this.truecaller.handleTrueCallerOauth(isWanted);
    } catch (reason) {
      if (!isWanted()) return;
      return reason === 'Not installed' ? this.offerTruecaller() : this.tellTruecallerFailure(reason);
    }
    if (!reply || !isWanted()) return;
    const { phone } = reply.user;
    await this.sending.run(() =>
      this.enter(reply, { phone, loginType: 'truecaller', partner: partnerId() }, { phone }),
    );
  }

  /** An account with a password signs in with it; only the others get a code. */
  protected sendLoginCheck() {
    return this.signIn<{ status?: unknown; passwordExists?: unknown }>(
      (ok, err) => this.data.postLoginTypeCheck(this.request(), ok, err),
      async (reply) => {
        if (!reply.status) return;
        this.password_flag = !!reply.passwordExists;
        if (this.password_flag) this.isOtpMode = false;
        else await this.sendLoginOtp();
      },
    );
  }

  protected resendLoginOTP() {
    this.data.postReSendOtpForLogin(
      this.request(),
      (reply) => reply && void this.toasts.bottomToast_Short(this.text('otpSentAgain')),
      this.accountFailure.tell,
    );
  }

  protected validateLoginByOtp() {
    return this.signIn<LoginReply>(
      (ok, err) => this.data.postLoginByOtp({ ...this.request(), otp: this.otp_for_login }, ok, err),
      async (reply) => {
        if (this.password_flag || this.otpLogin.otp_plus_password !== true)
          return this.enter(reply, this.request());
        this.loginData = reply;
        this.Otp_login_step = 3;
      },
    );
  }

  protected createPassword() {
    const { pass, pass1 } = this.registerCredentials;
    if (pass !== pass1) {
      return this.alerts.tell(
        { text: 'Alert!' },
        { text: 'Make sure both Password and Repeat password are same.' },
      );
    }
    const body = { ...this.request(), password: pass, otp: this.otp_for_login };
    return this.signIn(
      (ok, err) => this.data.postCreatePassword(body, ok, err),
      () => this.enter(this.loginData!, this.request()),
    );
  }

  /** On with the sign-in that the code has already opened. */
  protected goToLogin() {
    return this.sending.run(() => this.enter(this.loginData!, this.request()));
  }

  /** One step of the sign-in. The last one is under way until the app has opened. */
  private signIn<Reply>(ask: (ok: Ok<Reply>, err: Err) => void, goOn: (reply: Reply) => Promise<void>) {
    return this.sending.run(async () => {
      const reply = await answerOf(ask, this.accountFailure.tell);
      if (reply) await goOn(reply);
    });
  }

  private async sendLoginOtp() {
    const reply = await answerOf<{ success?: unknown }>(
      (ok, err) => this.data.postOtpForLogin(this.request(), ok, err),
      this.accountFailure.tell,
    );
    if (!reply?.success) return;
    this.otp_for_login = '';
    this.Otp_login_step = 2;
  }

  private request() {
    return { email: this.registerCredentials.email, partner: partnerId(), loginType: 'otp' };
  }

  private async enter(
    reply: LoginReply,
    request: UserLoginObject,
    named?: { email?: string; phone?: string },
  ): Promise<void> {
    if (named) crashReports.setUser(named).catch(() => undefined);
    if (this.platform.isIos) this.tracking.init(1);
    await this.app.afterLogin(reply, request);
  }

  private async offerTruecaller() {
    const links = build.DConsts.truecaller_links;
    const isWanted = await this.alerts.confirm({
      title: { text: 'Truecaller is not installed' },
      message: { text: 'Install Truecaller to continue' },
      cancel: { text: 'Cancel' },
      ok: { text: 'Continue' },
    });
    if (isWanted) goToAnyUrl(this.platform.isIos ? links?.ios : links?.android);
  }

  private tellTruecallerFailure(reason: unknown) {
    const { error, message } = Object(reason) as { error?: { err?: { message?: string } }; message?: string };
    const words = error?.err?.message || message || (typeof reason === 'string' && reason);
    void this.alerts.tell({ text: 'Unable to Proceed' }, words ? { text: words } : 'common.unknownError');
  }
}

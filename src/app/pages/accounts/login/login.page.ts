import { NgTemplateOutlet } from '@angular/common';
import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { callOutline } from 'ionicons/icons';
import { AccountFailure } from '../../../core/sign-in/account-failure';
import { SignIn } from '../../../core/sign-in/sign-in.service';
import { TrueCallerOauthService } from '../../../core/sign-in/true-caller-oauth.service';
import { NavigationService } from '../../../core/navigation.service';
import type { Fault } from '../../../model/accounts';
import { brandFlags, build, partnerId } from '../../../model/build-settings';
import { getIsExploreAppDemoInside, getPageTheme } from '../../../model/theme';
import type { LoginReply, UserLoginObject } from '../../../model/user';
import { Platform } from '../../../native/platform';
import { crashReports } from '../../../native/telemetry';
import { DataService } from '../../../services/data/data.service';
import { TyService } from '../../../services/links/ty.service';
import { TrackingPermissionService } from '../../../services/tracking-permission.service';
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
  styleUrls: ['../shared/form.css', './login.page.css'],
  imports: [
    AccountFieldComponent,
    FormsModule,
    IonButton,
    IonContent,
    IonFooter,
    IonIcon,
    NgTemplateOutlet,
    OtpStepComponent,
    ShowPasswordComponent,
    TranslatePipe,
  ],
})
export class LoginPage {
  private readonly accountFailure = inject(AccountFailure);
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly platform = inject(Platform);
  private readonly signIn = inject(SignIn);
  private readonly toasts = inject(ToastService);
  private readonly tracking = inject(TrackingPermissionService);
  private readonly translate = inject(TranslateService);
  private readonly truecaller = inject(TrueCallerOauthService);
  protected readonly navigation = inject(NavigationService);

  protected readonly theme = getPageTheme('LOGIN');
  protected readonly truecaller_enabled = !!brandFlags().enable_truecaller;
  protected readonly otpLogin = brandFlags().enable_otp_login ?? {};
  protected readonly showsDemo = !(
    build.DConsts.themeConfig?.misc?.['dont_show_explore_app_demo'] ||
    build.DConsts['hide_explore_app_demo'] ||
    getIsExploreAppDemoInside()
  );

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
    const { redirectToExploreAppDemo } = this.navigation.state<{ redirectToExploreAppDemo: boolean }>();
    const asksForDemo = inject(ActivatedRoute).snapshot.queryParamMap.get('d') === '1';
    if (redirectToExploreAppDemo || asksForDemo) this.loginDemo();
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
    this.data.postLogin(
      request,
      (reply) => this.enter(reply, request, { email: reply.user.email }),
      this.accountFailure.tell,
    );
  }

  protected loginDemo() {
    const request = { ...build.DConsts.DEMO_LOGIN!, loginType: 'password' };
    this.data.postLogin(request, (reply) => this.enter(reply, request), this.accountFailure.tell);
  }

  protected verifyLoginByOtpOrPass() {
    if (this.registerCredentials.password.length > 1) this.login();
    else this.fault = { at: 'password', text: 'LoginPage.invalidPass' };
  }

  protected async handleTrueCallerLogin() {
    let reply: LoginReply;
    try {
      reply = await this.truecaller.handleTrueCallerOauth();
    } catch (reason) {
      return reason === 'Not installed' ? this.offerTruecaller() : this.tellTruecallerFailure(reason);
    }
    const { phone } = reply.user;
    this.enter(reply, { phone, loginType: 'truecaller', partner: partnerId() }, { phone });
  }

  /** An account with a password signs in with it; only the others get a code. */
  protected sendLoginCheck() {
    this.data.postLoginTypeCheck(
      this.request(),
      (reply) => {
        if (!reply?.status) return;
        this.password_flag = !!reply.passwordExists;
        if (this.password_flag) this.isOtpMode = false;
        else this.sendLoginOtp();
      },
      this.accountFailure.tell,
    );
  }

  protected resendLoginOTP() {
    this.data.postReSendOtpForLogin(
      this.request(),
      (reply) =>
        reply && void this.toasts.bottomToast_Short(this.translate.instant('LoginPage.otpSentAgain')),
      this.accountFailure.tell,
    );
  }

  protected validateLoginByOtp() {
    this.data.postLoginByOtp(
      { ...this.request(), otp: this.otp_for_login },
      (reply) => {
        if (this.password_flag || this.otpLogin.otp_plus_password !== true)
          return this.enter(reply, this.request());
        this.loginData = reply;
        this.Otp_login_step = 3;
      },
      this.accountFailure.tell,
    );
  }

  protected createPassword() {
    const { pass, pass1 } = this.registerCredentials;
    if (pass !== pass1) {
      return void this.alerts.showAlert('Alert!', 'Make sure both Password and Repeat password are same.');
    }
    this.data.postCreatePassword(
      { ...this.request(), password: pass, otp: this.otp_for_login },
      () => this.goToLogin(),
      this.accountFailure.tell,
    );
  }

  /** On with the sign-in that the code has already opened. */
  protected goToLogin() {
    this.enter(this.loginData!, this.request());
  }

  private sendLoginOtp() {
    this.data.postOtpForLogin(
      this.request(),
      (reply) => reply?.success && (this.Otp_login_step = 2),
      this.accountFailure.tell,
    );
  }

  private request() {
    return { email: this.registerCredentials.email, partner: partnerId(), loginType: 'otp' };
  }

  private enter(reply: LoginReply, request: UserLoginObject, named?: { email?: string; phone?: string }) {
    if (named) crashReports.setUser(named).catch(() => undefined);
    void this.signIn.afterLogin(reply, request);
    if (this.platform.isIos) this.tracking.init(1);
  }

  private offerTruecaller() {
    const links = build.DConsts.truecaller_links;
    void this.alerts.showConfirm(
      'Truecaller is not installed',
      'Install Truecaller to continue',
      'Cancel',
      'Continue',
      () => undefined,
      () => goToAnyUrl(this.platform.isIos ? links?.ios : links?.android),
    );
  }

  private tellTruecallerFailure(reason: unknown) {
    const { error, message } = Object(reason) as { error?: { err?: { message?: string } }; message?: string };
    const words = error?.err?.message || message || (typeof reason === 'string' && reason);
    void this.alerts.showAlert('Unable to Proceed', words || this.translate.instant('common.unknownError'));
  }
}

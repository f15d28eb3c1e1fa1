import { NgTemplateOutlet } from '@angular/common';
import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { IonButton, IonCheckbox, IonContent, IonFooter, IonInput } from '@ionic/angular';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { AccountFailure } from '../../../core/sign-in/account-failure';
import { SignIn } from '../../../core/sign-in/sign-in.service';
import { NavigationService } from '../../../core/navigation.service';
import { brandFlags, build } from '../../../model/build-settings';
import { getIsExploreAppDemoInside, getPageTheme } from '../../../model/theme';
import type { LoginReply, UserLoginObject } from '../../../model/user';
import { Platform } from '../../../native/platform';
import { crashReports } from '../../../native/telemetry';
import { DataService } from '../../../services/data/data.service';
import { TrackingPermissionService } from '../../../services/tracking-permission.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';

const partner = build.partner_meta?.partner_id ?? null;

/** Signs a user in: by password, by a one-time code, or into the demo home. */
@Component({
  selector: 'page-login',
  templateUrl: './login.page.html',
  styleUrl: './login.page.css',
  imports: [
    FormsModule,
    NgTemplateOutlet,
    IonButton,
    IonCheckbox,
    IonContent,
    IonFooter,
    IonInput,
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
  protected readonly navigation = inject(NavigationService);

  protected readonly theme = getPageTheme('LOGIN');
  protected readonly otpLogin = brandFlags().enable_otp_login ?? {};
  protected readonly showsDemo = !(
    build.DConsts.themeConfig?.misc?.['dont_show_explore_app_demo'] ||
    build.DConsts['hide_explore_app_demo'] ||
    getIsExploreAppDemoInside()
  );

  protected registerCredentials = { email: '', password: '', pass: '', pass1: '' };
  protected show_password = false;
  /** Signing in by one-time code rather than by password. */
  protected isOtpMode = this.otpLogin.strict === true;
  protected Otp_login_step: 1 | 2 | 3 = 1;
  /** The code's digits as typed: a number would lose a leading 0. */
  protected otp_for_login = '';
  private password_flag = false;
  private loginData?: LoginReply;

  constructor() {
    const { redirectToExploreAppDemo } = this.navigation.state<{ redirectToExploreAppDemo: boolean }>();
    const asksForDemo = inject(ActivatedRoute).snapshot.queryParamMap.get('d') === '1';
    if (redirectToExploreAppDemo || asksForDemo) this.loginDemo();
  }

  protected get form(): 'password' | 'password or code' | 'code' | undefined {
    if (this.theme === 2 || (this.theme === 1 && this.otpLogin.value !== true)) return 'password';
    if (this.theme !== 1) return undefined;
    return this.isOtpMode ? 'code' : 'password or code';
  }

  protected login() {
    const { email, password } = this.registerCredentials;
    this.signInWith({ email, password, loginType: 'password', partner });
  }

  protected loginDemo() {
    const { email, password, partner } = build.DConsts.DEMO_LOGIN!;
    this.signInWith({ email, password, loginType: 'password', partner });
  }

  protected verifyLoginByOtpOrPass() {
    if (this.registerCredentials.password.length > 1) this.login();
    else void this.toasts.bottomToast_Short(this.translate.instant('LoginPage.invalidPass'));
  }

  /** An account with a password signs in with it; only the others get a code. */
  protected sendLoginCheck() {
    this.data.postLoginTypeCheck(
      this.request(),
      ({ status, passwordExists }) => {
        if (!status) return;
        this.password_flag = !!passwordExists;
        if (passwordExists) this.isOtpMode = false;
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
      ({ success }) => success && (this.Otp_login_step = 2),
      this.accountFailure.tell,
    );
  }

  private request() {
    return { email: this.registerCredentials.email, partner, loginType: 'otp' };
  }

  private signInWith(request: UserLoginObject & { password: string }) {
    this.data.postLogin(request, (reply) => this.enter(reply, request), this.accountFailure.tell);
  }

  private enter(reply: LoginReply, request: UserLoginObject) {
    crashReports.setUser({ email: reply.user.email }).catch(() => undefined);
    void this.signIn.afterLogin(reply, request);
    if (this.platform.isIos) this.tracking.init(1);
  }
}

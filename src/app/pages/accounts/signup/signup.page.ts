import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe } from '@ngx-translate/core';
import { answerOf } from '../../../services/data/call-table';
import { thisScreen } from '../../../core/this-screen';
import { onBackButton } from '../../../shared/back-button';
import { Sending, SendsDirective } from '../../../shared/sending/sending';
import { NavigationService } from '../../../core/navigation.service';
import { PushNotifications } from '../../../core/push-notifications.service';
import { AccountFailure } from '../../../core/sign-in/account-failure';
import { SignIn } from '../../../core/sign-in/sign-in.service';
import {
  PHONE_COUNTRY,
  SignUpStep,
  hasNoPasswords,
  phoneNumber,
  registrationRequest,
  signUpFault,
  signUpRequest,
} from '../../../model/accounts';
import type { Fault, SignUpForm } from '../../../model/accounts';
import { brandFlags, partnerId } from '../../../model/build-settings';
import { COUNTRIES } from '../../../model/tables/countries';
import type { LoginReply } from '../../../model/user';
import { DataService } from '../../../services/data/data.service';
import { ErrorReporter } from '../../../services/error-reporter.service';
import { LocalService } from '../../../services/local.service';
import { ToastService } from '../../../services/ui/toast.service';
import { goToPrivacyPolicy, goToTerms } from '../../../services/web-links';
import { AccountFieldComponent } from '../shared/account-field.component';
import { OtpStepComponent } from '../shared/otp-step.component';
import { ShowPasswordComponent } from '../../../shared/show-password.component';

/** Makes a new account, step by step, and signs it in. What was typed outlives a sign-up that was broken off. */
@Component({
  selector: 'page-signup',
  templateUrl: './signup.page.html',
  styleUrl: './signup.page.css',
  imports: [
    AccountFieldComponent,
    FormsModule,
    IonButton,
    IonButtons,
    IonCheckbox,
    IonContent,
    IonHeader,
    IonSelect,
    IonSelectOption,
    IonTitle,
    IonToolbar,
    OtpStepComponent,
    SendsDirective,
    ShowPasswordComponent,
    TranslatePipe,
  ],
})
export default class SignupPage {
  private readonly accountFailure = inject(AccountFailure);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);
  private readonly push = inject(PushNotifications);
  private readonly reporter = inject(ErrorReporter);
  private readonly signIn = inject(SignIn);
  private readonly toasts = inject(ToastService);

  readonly screen = thisScreen();
  /** It has an address of its own too. */
  private readonly isModal = !!inject(IonModalToken, { optional: true });
  protected readonly sending = new Sending();
  protected readonly steps = SignUpStep;
  protected readonly countries = COUNTRIES;
  protected readonly phoneCountry = PHONE_COUNTRY;
  protected readonly goToTerms = goToTerms;
  protected readonly goToPrivacyPolicy = goToPrivacyPolicy;
  protected readonly intl_support = !!brandFlags().enable_intl;
  private readonly hasNoPassword = hasNoPasswords();

  protected form: SignUpForm = { ...this.savedForm(), pass: '', pass1: '' };
  protected isByPhone = false;
  protected country: string = PHONE_COUNTRY;
  protected step: SignUpStep = SignUpStep.ADDRESS;
  protected fault?: Fault;
  protected show_password = false;
  protected otp = '';
  protected agreeToTC = false;
  private signup_request_id = '';
  /** The backend has called an address free. */
  private newUser = false;

  constructor() {
    onBackButton(() => (this.step === SignUpStep.ADDRESS ? this.dismiss() : this.goStepBack()));
    const { email, num } = this.form;
    if (email.length > 5) this.form.num = '';
    else if (num.length > 9) this.isByPhone = true;
    else return;
    void this.isFree();
  }

  protected goNext() {
    return this.sending.run(async () => {
      const { step } = this;
      this.fault = signUpFault(step, this.form, this.isByPhone);
      if (this.fault) return;
      if (step === SignUpStep.ADDRESS) await this.takeAddress();
      else if (step === SignUpStep.NAME && !this.hasNoPassword) this.step = SignUpStep.PASSWORD;
      else await this.register();
      if (step === SignUpStep.NAME) this.local.setuName(this.form.name);
    });
  }

  protected goStepBack() {
    const isFromOtp = this.step === SignUpStep.OTP;
    this.step = isFromOtp && this.hasNoPassword ? SignUpStep.NAME : ((this.step - 1) as SignUpStep);
    this.fault = undefined;
  }

  protected dismiss() {
    return this.isModal ? this.screen.close() : this.navigation.navigateRoot('LoginPage');
  }

  protected resendOTP() {
    const { name } = this.form;
    this.data.postResendOTP(
      { purpose: 'request_registration', request_id: this.signup_request_id, name, partner: partnerId() },
      () => void this.toasts.bottomToast_Short('OTP sent again via SMS and e-mail'),
    );
  }

  protected checkOTP() {
    if (!this.otp || !this.agreeToTC) return;
    void this.sending.run(async () => {
      const request = signUpRequest(this.form, this.country, this.otp, this.local.getOneSignalIds());
      const reply = await answerOf<LoginReply>(
        (ok, err) => this.data.postSignUp(request, ok, err),
        this.accountFailure.tellQuoted,
      );
      if (reply) await this.loginHere(reply);
    });
  }

  private async takeAddress() {
    if (this.isByPhone) {
      this.form.email = '';
      this.local.setEmail('');
    } else {
      this.form.num = '';
      this.local.setPhone('');
    }
    if (!(await this.isFree())) return;
    if (this.isByPhone) this.local.setPhone(this.form.num);
    else this.local.setEmail(this.form.email);
    this.step = SignUpStep.NAME;
  }

  private async isFree(): Promise<boolean> {
    const { email, num } = this.form;
    const reply = await answerOf(
      (ok, err) =>
        this.data.postCheckUserExist({ email, phone: phoneNumber(num), partner: partnerId() }, ok, err),
      this.accountFailure.tellQuoted,
    );
    this.newUser ||= !!reply;
    return reply !== undefined && this.newUser;
  }

  private async register() {
    const reply = await answerOf<{ request_id: string }>(
      (ok, err) => this.data.postRequestSignUp(registrationRequest(this.form, this.country), ok, err),
      this.accountFailure.tellQuoted,
    );
    if (!reply) return;
    const { name, email, num } = this.form;
    this.signup_request_id = reply.request_id;
    this.otp = '';
    this.local.setTemp(JSON.stringify({ name, email, num }));
    this.step = SignUpStep.OTP;
  }

  private async loginHere(reply: LoginReply) {
    void this.push.setExternalUserId(reply.user._id, reply.token);
    for (const forget of ['setEmail', 'setPhone', 'setuName', 'setTemp'] as const) this.local[forget]('');
    // It tells of who was signed in here before.
    this.local.setUserLoginObject('');
    if (!(await this.signIn.keepTokens(reply))) return;
    this.reporter.initUserData();
    await this.navigation.navigateRoot('SetupPage');
  }

  private savedForm(): Pick<SignUpForm, 'name' | 'email' | 'num'> {
    const typed = { name: this.local.getuName(), email: this.local.getEmail(), num: this.local.getPhone() };
    try {
      // Other features leave other things in the same place.
      const { name, email, num } = Object(JSON.parse(this.local.getTemp() ?? ''));
      return {
        name: String(name ?? typed.name),
        email: String(email ?? typed.email),
        num: String(num ?? typed.num),
      };
    } catch {
      return typed;
    }
  }
}

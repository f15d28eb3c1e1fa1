import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import { AccountFailure } from '../../../core/sign-in/account-failure';
import { isEmail, isPhone, phoneNumber, whereabouts } from '../../../model/accounts';
import type { Fault } from '../../../model/accounts';
import { partnerId } from '../../../model/build-settings';
import type { UserRecord } from '../../../model/user';
import { textsOf } from '../../../services/texts';
import { Sending, SendsDirective } from '../../../shared/sending/sending';
import { answerOf } from '../../../services/data/call-table';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import { AccountFieldComponent } from '../shared/account-field.component';
import { OtpStepComponent } from '../shared/otp-step.component';

interface EditProfileState {
  user: UserRecord;
  updateField: 'name' | 'phone' | 'email';
}

/** Changes one thing about the user. A new phone number or e-mail address has to be proved by a one-time code. */
@Component({
  selector: 'page-edit-profile',
  templateUrl: './edit-profile.page.html',
  imports: [
    AccountFieldComponent,
    FormsModule,
    IonBackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonTitle,
    IonToolbar,
    OtpStepComponent,
    SendsDirective,
    TranslatePipe,
  ],
})
export default class EditProfilePage {
  private readonly accountFailure = inject(AccountFailure);
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);
  private readonly toasts = inject(ToastService);
  private readonly text = textsOf('EditProfilePage');
  private readonly screen = thisScreen();
  protected readonly sending = new Sending();

  readonly given = this.navigation.state<EditProfileState>();
  private readonly record = this.given.user ?? this.local.getUser();
  protected readonly updateField = this.given.updateField ?? 'name';

  protected name = this.record.name ?? '';
  protected phone = String(this.record.phone ?? '');
  protected email = this.record.email ?? '';
  protected disUpdate = false;
  protected fault?: Fault;
  protected otpStep = false;
  protected otp = '';
  /** The backend has called an address free. */
  private newUser = false;

  protected updateProfile() {
    const { name } = this;
    if (name.length < 3) {
      void this.alerts.tell('common.error', 'EditProfilePage.nameError');
      return;
    }
    const { default_home, email, gender, ...others } = this.record;
    void this.sending.run(async () => {
      const reply = await this.data.ask.putEditProfile({ ...others, name, purpose: 'name' });
      if (reply !== undefined) await this.finish({ name }, 'Edit successful');
    });
  }

  protected verify() {
    const { updateField, phone, email } = this;
    const isByPhone = updateField === 'phone';
    if (isByPhone && !isPhone(phone)) this.fault = { at: 'phone', text: 'EditProfilePage.invalid' };
    if (!isByPhone && !isEmail(email)) this.fault = { at: 'email', text: 'SignupPage.invalidEmail' };
    if (this.fault) return;
    const address = isByPhone ? { phone: phoneNumber(phone) } : { email };
    void this.sending.run(async () => {
      const reply = await answerOf(
        (ok, err) => this.data.postCheckUserExist({ ...address, partner: partnerId() }, ok, err),
        this.accountFailure.tellQuoted,
      );
      this.newUser ||= !!reply;
      if (reply === undefined || !this.newUser || !this.screen.isOpen) return;
      this.otpStep = true;
      this.sendOTP();
    });
  }

  protected resendOTP() {
    const { email, phone, updateField: otpTo } = this;
    this.data.postResendOTP(
      { purpose: 'update_EmailorPhone', email, phone, partner: partnerId(), otpTo },
      () => void this.toasts.bottomToast_Short(this.text('otpresent')),
      this.accountFailure.tellQuoted,
    );
  }

  protected checkOTP() {
    if (!this.otp) return;
    const { email, phone } = this;
    const change = {
      ...this.addresses(),
      otp: this.otp,
      notification_id: this.local.getOneSignalIds(),
      purpose: 'EmailorPhone',
    };
    void this.sending.run(async () => {
      const reply = await answerOf<{ status?: number }>(
        (ok, err) => this.data.putEditProfile(change, ok, err),
        // Without a network the app goes offline as a whole, and says so.
        (failure) => failure.status && this.accountFailure.tellQuoted(failure),
      );
      if (reply?.status === 1) await this.finish({ email, phone }, this.text('updateSuccess'));
    });
  }

  private sendOTP() {
    this.data.postSendOtp(
      { ...this.addresses(), otpTo: this.updateField },
      () => void this.toasts.bottomToast_Short(this.text('otpsent')),
      this.accountFailure.tellQuoted,
    );
  }

  /** The new address together with the other one that the user has. */
  private addresses() {
    const { email, phone } = this;
    return {
      email,
      phone: phoneNumber(phone) || undefined,
      name: this.record.name,
      partner: partnerId(),
      ...whereabouts(),
    };
  }

  private async finish(changed: Pick<UserRecord, 'name' | 'email' | 'phone'>, done: string) {
    Object.assign(this.record, changed);
    this.local.setUser({ ...this.local.getUser(), ...changed });
    if (this.record.default_home) this.local.setDefaultHome(this.record.default_home);
    void this.toasts.bottomToast_Short(done);
    await this.screen.close();
  }
}

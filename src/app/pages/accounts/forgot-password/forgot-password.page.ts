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
import { resetFault } from '../../../model/accounts';
import type { Fault } from '../../../model/accounts';
import { partnerId } from '../../../model/build-settings';
import { thisScreen } from '../../../core/this-screen';
import { Sending, SendsDirective } from '../../../shared/sending/sending';
import { DataService } from '../../../services/data/data.service';
import { textsOf } from '../../../services/texts';
import { ToastService } from '../../../services/ui/toast.service';
import { AccountFieldComponent } from '../shared/account-field.component';
import { ShowPasswordComponent } from '../../../shared/show-password.component';

/** Sets a new password for who has received the code. */
@Component({
  selector: 'page-forgot-password',
  templateUrl: './forgot-password.page.html',
  styles: '.resend { align-self: flex-end }',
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
    SendsDirective,
    ShowPasswordComponent,
    TranslatePipe,
  ],
})
export default class ForgotPasswordPage {
  private readonly data = inject(DataService);
  private readonly navigation = inject(NavigationService);
  private readonly toasts = inject(ToastService);
  private readonly text = textsOf('ForgotPasswordPage');

  private readonly screen = thisScreen();
  protected readonly sending = new Sending();
  readonly given = this.navigation.state<{ email: string }>();
  private readonly email = this.given.email;
  protected otp = '';
  protected pass = '';
  protected fault?: Fault;
  protected show_password = false;

  protected resetPass() {
    const { otp, pass: password, email } = this;
    this.fault = resetFault(otp, password);
    if (this.fault) return;
    void this.sending.run(async () => {
      const reply = await this.data.ask.postResetPass({ otp, password, email, partner: partnerId() });
      if (reply === undefined) return;
      void this.toasts.bottomToast_Long('Success, your password is reset');
      if (this.screen.isShown) await this.navigation.navigateRoot('LoginPage');
    });
  }

  protected resendOTP() {
    this.data.postResendOTP(
      { purpose: 'forgot_password', email: this.email, partner: partnerId() },
      () => void this.toasts.bottomToast_Short(this.text('otpSend')),
    );
  }
}

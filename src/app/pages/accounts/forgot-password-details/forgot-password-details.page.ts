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
import type { Fault } from '../../../model/accounts';
import { partnerId } from '../../../model/build-settings';
import { thisScreen } from '../../../core/this-screen';
import { Sending, SendsDirective } from '../../../shared/sending/sending';
import { DataService } from '../../../services/data/data.service';
import { AccountFieldComponent } from '../shared/account-field.component';

/** Has a code sent to the owner of an account whose password is forgotten. */
@Component({
  selector: 'page-forgot-password-details',
  templateUrl: './forgot-password-details.page.html',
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
    TranslatePipe,
  ],
})
export default class ForgotPasswordDetailsPage {
  private readonly data = inject(DataService);
  private readonly navigation = inject(NavigationService);

  private readonly screen = thisScreen();
  protected readonly sending = new Sending();
  protected email = '';
  protected fault?: Fault;

  protected goToOTP() {
    if (!this.email) {
      this.fault = { at: 'email', text: 'ForgotPasswordDetailsPage.toastEmailMessage' };
      return;
    }
    void this.sending.run(async () => {
      const email = this.email.trim().toLowerCase();
      const reply = await this.data.ask.postRequestOtp({ email, partner: partnerId() });
      if (reply !== undefined && this.screen.isShown)
        await this.navigation.push('ForgotPasswordPage', { email: this.email });
    });
  }
}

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
import { DataService } from '../../../services/data/data.service';
import { AccountFieldComponent } from '../shared/account-field.component';

/** Has a code sent to the owner of an account whose password is forgotten. */
@Component({
  selector: 'page-forgot-password-details',
  templateUrl: './forgot-password-details.page.html',
  styleUrl: '../shared/form.css',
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
    TranslatePipe,
  ],
})
export class ForgotPasswordDetailsPage {
  private readonly data = inject(DataService);
  private readonly navigation = inject(NavigationService);

  protected email = '';
  protected fault?: Fault;
  private wait = false;

  protected goToOTP() {
    if (this.wait) return;
    if (!this.email) {
      this.fault = { at: 'email', text: 'ForgotPasswordDetailsPage.toastEmailMessage' };
      return;
    }
    this.wait = true;
    this.data.postRequestOtp(
      { email: this.email.trim().toLowerCase(), partner: partnerId() },
      () => {
        this.wait = false;
        void this.navigation.push('ForgotPasswordPage', { email: this.email });
      },
      () => (this.wait = false),
    );
  }
}

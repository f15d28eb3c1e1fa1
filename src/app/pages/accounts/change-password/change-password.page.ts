import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { SignOut } from '../../../core/sign-in/sign-out.service';
import { DataService } from '../../../services/data/data.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import { AccountFieldComponent } from '../shared/account-field.component';
import { ShowPasswordComponent } from '../../../shared/show-password.component';

/** Changes the password. That ends every session, so the user signs in again. */
@Component({
  selector: 'page-change-password',
  templateUrl: './change-password.page.html',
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
    ShowPasswordComponent,
    TranslatePipe,
  ],
})
export class ChangePasswordPage {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly navigation = inject(NavigationService);
  private readonly signOut = inject(SignOut);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);

  // What was never typed isn't sent.
  protected old?: string;
  protected new1?: string;
  protected new2?: string;
  protected show_password = false;

  protected update() {
    if (this.new1 !== this.new2) {
      return void this.alerts.showAlert(
        this.text('ChangePasswordPage.noMatch'),
        this.text('ChangePasswordPage.passError'),
      );
    }
    this.data.postUpdatePass(
      { old_password: this.old, new_password: this.new1 },
      (reply) => {
        if (reply?.status === 0) return void this.alerts.showAlert('Error', String(reply.err ?? ''));
        void this.toasts.bottomToast_Short(this.text('ChangePasswordPage.updateSuccess'));
        void this.signOut.signOut({ waits: false });
      },
      () => {
        void this.toasts.bottomToast_Long(this.text('ChangePasswordPage.failed'));
        void this.navigation.pop();
      },
    );
  }

  private text = (key: string) => this.translate.instant(key) as string;
}

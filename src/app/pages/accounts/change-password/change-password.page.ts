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
import { thisScreen } from '../../../core/this-screen';
import { SignOut } from '../../../core/sign-in/sign-out.service';
import { textsOf } from '../../../services/texts';
import { Sending, SendsDirective } from '../../../shared/sending/sending';
import { DataService } from '../../../services/data/data.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import { AccountFieldComponent } from '../shared/account-field.component';
import { ShowPasswordComponent } from '../../../shared/show-password.component';

/** Changes the password. That ends every session, so the user signs in again. */
@Component({
  selector: 'page-change-password',
  templateUrl: './change-password.page.html',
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
export default class ChangePasswordPage {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly signOut = inject(SignOut);
  private readonly toasts = inject(ToastService);
  private readonly text = textsOf('ChangePasswordPage');
  private readonly screen = thisScreen();
  protected readonly sending = new Sending();

  protected old = '';
  protected new1 = '';
  protected new2 = '';
  protected show_password = false;

  protected update() {
    if (this.new1 !== this.new2) {
      void this.alerts.tell('ChangePasswordPage.noMatch', 'ChangePasswordPage.passError');
      return;
    }
    // What is empty isn't sent.
    const change = { old_password: this.old || undefined, new_password: this.new1 || undefined };
    void this.sending.run(async () => {
      const reply = await this.data.ask.postUpdatePass(change);
      if (reply === undefined) {
        void this.toasts.bottomToast_Long(this.text('failed'));
        return this.screen.close();
      }
      if (reply?.status === 0)
        return void this.alerts.tell({ text: 'Error' }, { text: String(reply.err ?? '') });
      void this.toasts.bottomToast_Short(this.text('updateSuccess'));
      await this.signOut.signOut({ waits: false });
    });
  }
}

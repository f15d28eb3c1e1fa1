import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { warning } from 'ionicons/icons';
import { thisScreen } from '../../../core/this-screen';
import { SignOut } from '../../../core/sign-in/sign-out.service';
import { textsOf } from '../../../services/texts';
import { Sending, SendsDirective } from '../../../shared/sending/sending';
import { DataService } from '../../../services/data/data.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';

/** Tells what deleting the account does, and does it. */
@Component({
  selector: 'page-delete-user',
  templateUrl: './delete-user.page.html',
  styleUrl: './delete-user.page.css',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonIcon,
    IonTitle,
    IonToolbar,
    SendsDirective,
    TranslatePipe,
  ],
})
export default class DeleteUserPage {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly signOut = inject(SignOut);
  private readonly toasts = inject(ToastService);
  private readonly text = textsOf('DeleteUserPage');
  readonly screen = thisScreen();
  protected readonly sending = new Sending();

  protected readonly notes = ['note1', 'note2', 'note3', 'note4'];

  constructor() {
    addIcons({ warning });
  }

  protected delete() {
    return this.sending.run(async () => {
      const isSure = await this.alerts.confirm({
        title: 'DeleteUserPage.sure',
        message: 'DeleteUserPage.reset',
        cancel: 'DeleteUserPage.cancel',
        ok: 'DeleteUserPage.ok',
      });
      if (!isSure) return;
      const reply = await this.data.ask.postDeleteUser({});
      if (reply?.status === 1) {
        void this.toasts.bottomToast_Short(this.text('deleteSuccess'));
        await this.signOut.leave();
      } else if (reply?.status === 0) {
        const homes = reply.homesWithDevices?.length ?? 0;
        const reason = `Userdevices are not yet deleted from ${homes} homes of current user.`;
        void this.alerts.tell({ text: 'Cannot delete Account' }, { text: reason });
      }
    });
  }
}

import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { warning } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { SignOut } from '../../../core/sign-in/sign-out.service';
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
    TranslatePipe,
  ],
})
export class DeleteUserPage {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly signOut = inject(SignOut);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);
  protected readonly navigation = inject(NavigationService);

  protected readonly notes = ['note1', 'note2', 'note3', 'note4'];

  constructor() {
    addIcons({ warning });
  }

  protected confirm() {
    const text = (key: string) => this.translate.instant(`DeleteUserPage.${key}`);
    void this.alerts.showConfirm(
      text('sure'),
      text('reset'),
      text('cancel'),
      text('ok'),
      () => undefined,
      () => this.delete(),
    );
  }

  private delete() {
    this.data.postDeleteUser({}, (reply) => {
      if (reply?.status === 1) return void this.leave();
      if (reply?.status !== 0) return;
      const homes = reply.homesWithDevices?.length ?? 0;
      const reason = `Userdevices are not yet deleted from ${homes} homes of current user.`;
      void this.alerts.showAlert('Cannot delete Account', reason);
    });
  }

  private async leave() {
    void this.toasts.bottomToast_Short(this.translate.instant('DeleteUserPage.deleteSuccess'));
    await this.navigation.close(0);
    await this.signOut.leave();
  }
}

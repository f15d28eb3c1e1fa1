import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { Platform } from '../../../native/platform';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { ToastService } from '../../../services/ui/toast.service';

/** Which notifications the user wants, and how the app answers a tap. */
@Component({
  selector: 'page-notification-settings',
  templateUrl: './notification-settings.page.html',
  styleUrl: './notification-settings.page.css',
  imports: [
    IonBackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonItem,
    IonLabel,
    IonList,
    IonListHeader,
    IonTitle,
    IonToggle,
    IonToolbar,
    TranslatePipe,
  ],
})
export class NotificationSettingsPage {
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly toasts = inject(ToastService);
  protected readonly isAndroid = inject(Platform).isAndroid;

  protected types?: { key: string; value: string; selected: boolean }[];
  protected isReceiving = false;
  protected readonly prefs = this.local.getUserPrefs();
  protected isEnergyEstimated = this.local.getIsEnergyEstimated();

  constructor() {
    if (!this.prefs.temp) this.local.setUserPrefs('temp', (this.prefs.temp = 'c'));
    this.data.getNotificationTypes((types) => {
      this.types = types.map((type) => ({ ...type, selected: false }));
      this.data.getUserNotificationTypes(
        ({ notification_pref }) => {
          for (const type of this.types!) type.selected = !!notification_pref?.includes(type.value);
        },
        undefined,
        { loader: false },
      );
    });
    this.data.getNotificationStatus(
      ({ show_notifications }) => (this.isReceiving = show_notifications),
      undefined,
      { loader: false },
    );
  }

  protected receive(isReceiving: boolean) {
    this.isReceiving = isReceiving;
    const fail = () => (this.isReceiving = !isReceiving);
    if (isReceiving) this.data.postEnableNotifications(() => undefined, fail, { loader: false });
    else this.data.postDisableNotifications(() => undefined, fail, { loader: false });
  }

  protected save() {
    if (!this.types) return;
    const { isEnergyEstimated, prefs } = this;
    this.data.putEditProfile({ is_energy_estimated: isEnergyEstimated }, () =>
      this.local.setIsEnergyEstimated(isEnergyEstimated),
    );
    this.data.postSetUserNotificationTypes(
      { notification_pref: this.types.filter(({ selected }) => selected).map(({ value }) => value) },
      () => this.toasts.bottomToast_Short('Settings saved'),
      () => this.toasts.bottomToast_Short('error occurred'),
    );
    this.local.setUserPrefs('sound', prefs.sound);
    this.local.setUserPrefs('vibration', prefs.vibration);
    this.local.setUserPrefs('temp', prefs.temp);
  }
}

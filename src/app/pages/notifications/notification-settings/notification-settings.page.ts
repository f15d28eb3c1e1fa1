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
import { reading } from '../../../services/data/reading';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { Sending, SendsDirective } from '../../../shared/sending/sending';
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
    ReadStateComponent,
    SendsDirective,
    TranslatePipe,
  ],
})
export class NotificationSettingsPage {
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly toasts = inject(ToastService);
  protected readonly isAndroid = inject(Platform).isAndroid;

  /** Every kind of notification, and whether the user wants it. */
  protected readonly types = reading<{ key: string; value: string; selected: boolean }[]>((ok, err) =>
    this.data.getNotificationTypes(
      (types) =>
        this.data.getUserNotificationTypes(
          ({ notification_pref }) =>
            ok(types.map((type) => ({ ...type, selected: !!notification_pref?.includes(type.value) }))),
          err,
          { loader: false },
        ),
      err,
    ),
  );
  protected readonly receiving = reading<{ isOn: boolean }>((ok, err) =>
    this.data.getNotificationStatus(({ show_notifications }) => ok({ isOn: show_notifications }), err, {
      loader: false,
    }),
  );
  protected readonly saving = new Sending();
  protected readonly prefs = this.local.getUserPrefs();
  protected isEnergyEstimated = this.local.getIsEnergyEstimated();

  constructor() {
    if (!this.prefs.temp) this.local.setUserPrefs('temp', (this.prefs.temp = 'c'));
  }

  protected receive(status: { isOn: boolean }, isReceiving: boolean) {
    status.isOn = isReceiving;
    const fail = () => (status.isOn = !isReceiving);
    if (isReceiving) this.data.postEnableNotifications(() => undefined, fail, { loader: false });
    else this.data.postDisableNotifications(() => undefined, fail, { loader: false });
  }

  protected save() {
    const { isEnergyEstimated, prefs, types } = this;
    void this.saving.run(async () => {
      const answers = await Promise.all([
        this.data.ask.putEditProfile({ is_energy_estimated: isEnergyEstimated }),
        // What was never read isn't the user's wish.
        types.value &&
          this.data.ask.postSetUserNotificationTypes({
            notification_pref: types.value.filter(({ selected }) => selected).map(({ value }) => value),
          }),
      ]);
      if (answers[0] !== undefined) this.local.setIsEnergyEstimated(isEnergyEstimated);
      const isSaved = answers[0] !== undefined && (!types.value || answers[1] !== undefined);
      void this.toasts.bottomToast_Short(isSaved ? 'Settings saved' : 'error occurred');
    });
    this.local.setUserPrefs('sound', prefs.sound);
    this.local.setUserPrefs('vibration', prefs.vibration);
    this.local.setUserPrefs('temp', prefs.temp);
  }
}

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
import type { UserRecord } from '../../../model/user';
import { Platform } from '../../../native/platform';
import { reading, readingOf } from '../../../services/data/reading';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { Sending, SendsDirective } from '../../../shared/sending/sending';
import { Switching } from '../../../shared/switching';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { ToastService } from '../../../services/ui/toast.service';

interface Kind {
  key: string;
  value: string;
  selected: boolean;
  /** Whether it was, as far as this screen knows. */
  wasSelected: boolean;
}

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
export default class NotificationSettingsPage {
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly switching = inject(Switching);
  private readonly toasts = inject(ToastService);
  protected readonly isAndroid = inject(Platform).isAndroid;
  /** Whose notifications they are: somebody else may sign in while they are being switched. */
  private readonly user = this.local.getUser()._id ?? '';

  /** Every kind of notification, and whether the user wants it. */
  protected readonly types = reading<Kind[]>((ok, err) =>
    this.data.getNotificationTypes((types) => {
      const take = ({ notification_pref }: { notification_pref: string[] }) =>
        ok(
          types.map((type) => {
            const selected = !!notification_pref?.includes(type.value);
            return { ...type, selected, wasSelected: selected };
          }),
        );
      this.data.getUserNotificationTypes(take, err, { loader: false });
    }, err),
  );
  protected readonly receiving = readingOf(async () => {
    const stored = await this.switching.read(() => this.data.quietly.getNotificationStatus());
    if (!stored) return undefined;
    const status = { isOn: stored.show_notifications };
    this.switching.follow(this.user, (isOn) => (status.isOn = isOn));
    return status;
  });
  protected readonly saving = new Sending();
  protected readonly prefs = this.local.getUserPrefs();
  protected isEnergyEstimated = this.local.getIsEnergyEstimated();
  /** Whether it was, as far as this screen knows. */
  private wasEnergyEstimated = this.isEnergyEstimated;

  constructor() {
    if (!this.prefs.temp) this.local.setUserPrefs('temp', (this.prefs.temp = 'c'));
    const known = this.wasEnergyEstimated;
    const take = ({ is_energy_estimated: isEstimated = false }: UserRecord) => {
      // The user has saved another choice meanwhile.
      if (this.wasEnergyEstimated !== known) return;
      if (this.isEnergyEstimated === this.wasEnergyEstimated) this.isEnergyEstimated = isEstimated;
      this.keepEnergy(isEstimated);
    };
    this.data.getUser(take, undefined, { loader: false, silent: true });
  }

  protected receive(status: { isOn: boolean }, isReceiving: boolean) {
    const { postEnableNotifications, postDisableNotifications } = this.data.quietly;
    const send = isReceiving ? postEnableNotifications : postDisableNotifications;
    return this.switching.turn(this.user, isReceiving, (isOn) => (status.isOn = isOn), send);
  }

  /** Only what the user has changed here is saved: another phone may have changed the rest meanwhile. */
  protected save() {
    const { prefs, types } = this;
    void this.saving.run(async () => {
      const areSaved = await Promise.all([
        this.isEnergyEstimated === this.wasEnergyEstimated || this.saveEnergy(),
        // What was never read isn't the user's wish.
        !types.value || this.saveTypes(types.value),
      ]);
      void this.toasts.bottomToast_Short(areSaved.every(Boolean) ? 'Settings saved' : 'error occurred');
    });
    this.local.setUserPrefs('sound', prefs.sound);
    this.local.setUserPrefs('vibration', prefs.vibration);
    this.local.setUserPrefs('temp', prefs.temp);
  }

  private keepEnergy(isEstimated: boolean) {
    this.wasEnergyEstimated = isEstimated;
    this.local.setIsEnergyEstimated(isEstimated);
  }

  private async saveEnergy(): Promise<boolean> {
    const { isEnergyEstimated: is_energy_estimated } = this;
    if ((await this.data.ask.putEditProfile({ is_energy_estimated })) === undefined) return false;
    this.keepEnergy(is_energy_estimated);
    return true;
  }

  private async saveTypes(types: Kind[]): Promise<boolean> {
    const now = await this.data.ask.getUserNotificationTypes();
    if (!now) return false;
    for (const type of types)
      if (type.selected === type.wasSelected)
        type.selected = type.wasSelected = !!now.notification_pref?.includes(type.value);
    const notification_pref = types.filter(({ selected }) => selected).map(({ value }) => value);
    if ((await this.data.ask.postSetUserNotificationTypes({ notification_pref })) === undefined) return false;
    for (const type of types) type.wasSelected = type.selected;
    return true;
  }
}

import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { cog, lockClosed, person } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';

const ENTRIES = [
  { screen: 'DisplayProfilePage', text: 'view', icon: 'person' },
  { screen: 'SecurityLogPage', text: 'securityLog', icon: 'lock-closed' },
  { screen: 'NotificationSettingsPage', text: 'prefrences', icon: 'cog' },
] as const;

/** All that the user can look after in the own account. */
@Component({
  selector: 'page-profile-settings',
  templateUrl: './profile-settings.page.html',
  styleUrl: './profile-settings.page.css',
  imports: [
    IonBackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
})
export default class ProfileSettingsPage {
  protected readonly navigation = inject(NavigationService);
  protected readonly entries = ENTRIES;

  constructor() {
    addIcons({ cog, 'lock-closed': lockClosed, person });
  }
}

import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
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
import { downloadOutline } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { DataService } from '../../../services/data/data.service';
import type { OpenedHome } from '../contact-us/contact-us.page';

/** What users can try by themselves before they ask for help. */
@Component({
  selector: 'app-troubleshoot',
  templateUrl: './troubleshoot.page.html',
  imports: [
    IonBackButton,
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
export default class TroubleshootPage {
  private readonly data = inject(DataService);
  protected readonly navigation = inject(NavigationService);
  readonly given = this.navigation.state<OpenedHome>();

  constructor() {
    addIcons({ 'download-outline': downloadOutline });
  }

  protected sendNotification() {
    this.data.sendTestNotification(() => undefined);
  }
}

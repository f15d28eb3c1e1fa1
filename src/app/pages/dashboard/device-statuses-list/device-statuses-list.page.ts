import { Component, Input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { thisScreen } from '../../../core/this-screen';

/** Names appliances, as they were when the list was opened. */
@Component({
  selector: 'page-device-statuses-list',
  templateUrl: './device-statuses-list.page.html',
  styleUrl: './device-statuses-list.page.css',
  imports: [IonButton, IonButtons, IonContent, IonHeader, IonTitle, IonToolbar, TranslatePipe],
})
export default class DeviceStatusesListPage {
  readonly screen = thisScreen();
  @Input() title = '';
  @Input() details: { switchName: string; roomName: string }[] = [];
}

import { Component, Input, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';

/** Names appliances, as they were when the list was opened. */
@Component({
  selector: 'page-device-statuses-list',
  templateUrl: './device-statuses-list.page.html',
  styleUrl: './device-statuses-list.page.css',
  imports: [IonButton, IonButtons, IonContent, IonHeader, IonTitle, IonToolbar, TranslatePipe],
})
export class DeviceStatusesListPage {
  private readonly navigation = inject(NavigationService);
  @Input() title = '';
  @Input() details: { switchName: string; roomName: string }[] = [];

  protected closeModal = () => this.navigation.close();
}

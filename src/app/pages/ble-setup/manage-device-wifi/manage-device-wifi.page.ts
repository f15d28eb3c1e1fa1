import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';

/** The Wi-Fi networks that a device knows. */
@Component({
  selector: 'page-manage-device-wifi',
  templateUrl: './manage-device-wifi.page.html',
  styleUrls: ['../../../shared/setup-screens.css', '../../../shared/device-rows.css'],
  imports: [IonBackButton, IonButtons, IonContent, IonHeader, IonTitle, IonToolbar, TranslatePipe],
})
export default class ManageDeviceWifiPage {
  readonly given = inject(NavigationService).given<{ _networks: { ssid: string; current: boolean }[] }>();
}

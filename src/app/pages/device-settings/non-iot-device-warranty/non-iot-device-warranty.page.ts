import { Component, Input, inject } from '@angular/core';
import {
  IonButton,
  IonButtons,
  IonContent,
  IonHeader,
  IonItem,
  IonLabel,
  IonList,
  IonTitle,
  IonToolbar,
} from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import type { NonIotDevice } from '../../../model/device-sections';

/** From when to when something is under warranty that isn't connected to the app. */
@Component({
  selector: 'page-noniot-device-warranty',
  templateUrl: './non-iot-device-warranty.page.html',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonItem,
    IonLabel,
    IonList,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
})
export class NonIotDeviceWarrantyPage {
  protected readonly navigation = inject(NavigationService);

  @Input() data?: NonIotDevice;
}

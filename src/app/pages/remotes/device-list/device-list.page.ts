import { Component, Input, inject } from '@angular/core';
import {
  IonButton,
  IonButtons,
  IonContent,
  IonHeader,
  IonIcon,
  IonItem,
  IonLabel,
  IonList,
  IonListHeader,
  IonTitle,
  IonToolbar,
} from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { checkmark } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import type { DeviceGroup } from '../../../model/ir-appliances';

/** Lets the user pick one of the devices that the opener offers; closes with that device, or with 0. */
@Component({
  selector: 'page-device-list',
  templateUrl: './device-list.page.html',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    IonListHeader,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
})
export class DeviceListPage {
  private readonly navigation = inject(NavigationService);
  @Input() data?: Partial<DeviceGroup>[];
  /** The `_id` of the device chosen so far. */
  @Input() current?: string;

  constructor() {
    addIcons({ checkmark });
  }

  protected dismiss = (result: unknown) => this.navigation.close(result);
}

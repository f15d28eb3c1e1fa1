import { Component, Input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { checkmark } from 'ionicons/icons';
import { thisScreen } from '../../../core/this-screen';
import type { UserDevice } from '../../../model/device';
import type { DeviceGroup } from '../../../model/ir-appliances';

/** Lets the user pick one of the devices that the opener offers; closes with that device, if any. */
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
export default class DeviceListPage {
  readonly screen = thisScreen<UserDevice>();
  @Input() data?: Partial<DeviceGroup>[];
  /** The `_id` of the device chosen so far. */
  @Input() current?: string;

  constructor() {
    addIcons({ checkmark });
  }
}

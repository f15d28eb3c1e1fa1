import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import type { UserDevice } from '../../../model/device';
import { factoryRecord } from '../../../model/home-devices';
import { Sending } from '../../../shared/sending/sending';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';

interface Update {
  device: UserDevice;
  selected: boolean;
  /** The backend is being asked for it. */
  loader: boolean;
}

/** Which devices of the home have new firmware waiting, and the order to take it. */
@Component({
  selector: 'page-updates',
  templateUrl: './updates.page.html',
  styleUrl: './updates.page.css',
  imports: [
    FormsModule,
    IonBackButton,
    IonButton,
    IonButtons,
    IonCheckbox,
    IonContent,
    IonHeader,
    IonItem,
    IonLabel,
    IonList,
    IonListHeader,
    IonSpinner,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
})
export default class UpdatesPage {
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);

  private readonly checking = new Sending();
  /** By room; nothing until the user has asked for it. */
  protected groups?: { room_name: string; updates: Update[] }[];

  protected checkForUpdates() {
    return this.checking.run(async () => {
      const found = await this.data.ask.getDeviceFirmwareUpdates(this.local.getCurrentHome() ?? '');
      if (!found) return;
      const { rooms, other_devices } = found;
      this.groups = [...rooms, { room_name: 'Other Devices', devices: other_devices }].map(
        ({ room_name, devices }) => ({
          room_name,
          updates: devices.map((device) => ({ device, selected: false, loader: false })),
        }),
      );
    });
  }

  protected updateFirmware() {
    for (const update of this.groups?.flatMap(({ updates }) => updates) ?? []) {
      if (update.selected && !update.loader) this.update(update);
    }
  }

  private update(update: Update) {
    const { device } = update;
    const order = {
      active_update: device.firmware_update,
      device_id: factoryRecord(device)?.device_id,
      qd_id: device.qd_id,
    };
    const end = () => (update.loader = false);
    update.loader = true;
    this.data.postDevicePolicy(order, end, end);
  }
}

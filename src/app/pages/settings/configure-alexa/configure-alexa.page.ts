import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { checkmarkCircle, closeCircle } from 'ionicons/icons';
import type { UserDevice } from '../../../model/device';
import { factoryRecord } from '../../../model/home-devices';
import { reading, renewOnReturn } from '../../../services/data/reading';
import type { Reading } from '../../../services/data/reading';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { DataService } from '../../../services/data/data.service';
import { LocalComm } from '../../../services/links/local-comm.service';
import { LocalService } from '../../../services/local.service';

interface Row {
  device: UserDevice;
  room_name: string;
  is_checked: boolean;
  sign?: 'sending' | 'taken' | 'failed';
}

/** Tells devices under which names Alexa is to know their switches. */
@Component({
  selector: 'page-configure-alexa',
  templateUrl: './configure-alexa.page.html',
  styleUrl: './configure-alexa.page.css',
  imports: [
    FormsModule,
    IonBackButton,
    IonButton,
    IonButtons,
    IonCheckbox,
    IonContent,
    IonFooter,
    IonHeader,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    IonListHeader,
    IonSpinner,
    IonTitle,
    IonToolbar,
    ReadStateComponent,
    TranslatePipe,
  ],
})
export default class ConfigureAlexaPage {
  private readonly lan = inject(LocalComm);
  private readonly local = inject(LocalService);

  private readonly data = inject(DataService);
  protected readonly rows: Reading<Row[]> = reading((ok, err, options) =>
    this.data.getSboards(
      this.local.getCurrentHome(),
      'room,swappliance,qevodevice',
      ({ rooms }) =>
        ok(
          rooms.flatMap(({ room_name, devices }) =>
            devices.map((device) => Object.assign(this.rowOf(device), { device, room_name })),
          ),
        ),
      err,
      { ...options, loader: false },
    ),
  );

  constructor() {
    addIcons({ 'checkmark-circle': checkmarkCircle, 'close-circle': closeCircle });
    renewOnReturn(this.rows);
  }

  /** What was ticked stays so. */
  private rowOf = ({ _id }: UserDevice) =>
    this.rows.value?.find(({ device }) => device._id === _id) ?? { is_checked: false };

  protected get isSending() {
    return !!this.rows.value?.some(({ sign }) => sign === 'sending');
  }

  protected configureDevices() {
    for (const row of this.rows.value ?? []) if (row.is_checked) void this.configure(row);
  }

  private async configure(row: Row) {
    row.sign = 'sending';
    try {
      await this.send(row);
      row.sign = 'taken';
    } catch {
      row.sign = 'failed';
    }
  }

  private async send({ device, room_name }: Row) {
    const known = factoryRecord(device);
    const address = this.local.getLocalIp(known?.wifi_local_name);
    if (!known || !address) throw new Error('The device has no address on this network');
    const config = voiceNames(device, room_name);
    await this.lan.sendConf(
      `http://${address}`,
      `/config?apikey=${known.apikey ?? ''}`,
      JSON.stringify({ config }),
      known,
    );
  }
}

const voiceNames = ({ switch_appliances = [] }: UserDevice, room: string) =>
  switch_appliances.map(({ name, switch_no }) => ({
    name: `alexa_device${switch_no}`,
    value: `${name} in ${room}`,
  }));

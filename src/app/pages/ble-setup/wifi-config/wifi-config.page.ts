import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { checkmarkCircle, closeCircle, refresh, wifi } from 'ionicons/icons';
import { thisScreen } from '../../../core/this-screen';
import { getConfigWiFiPass } from '../../../model/ciphers';
import type { DeviceMessage, HomeDevices, UserDevice } from '../../../model/device';
import { isSendable } from '../../../model/device-setup';
import { deviceName, factoryRecord } from '../../../model/home-devices';
import { DeviceConfiguration } from '../../../services/commands/device-configuration.service';
import { DataService } from '../../../services/data/data.service';
import { reading } from '../../../services/data/reading';
import { EventsService } from '../../../services/events.service';
import { MqttService } from '../../../services/links/mqtt.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { onBackButton } from '../../../shared/back-button';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { ShowPasswordComponent } from '../../../shared/show-password.component';
import { StepHeaderComponent } from '../../../shared/step-header/step-header.component';

/** How long a device may take to say that it has the new Wi-Fi, once the backend has passed it on. */
const TIMEOUT = 30_000;

interface Group {
  room_name?: string;
  devices: UserDevice[];
}

interface ConfiguredDevice {
  qd_id: string;
  name: string;
  room_name?: string;
  config_status: 'loader' | 'success' | 'failed';
}

/** Moves the home's devices to another Wi-Fi, while they can still be reached in the old one. */
@Component({
  selector: 'page-wifi-config',
  templateUrl: './wifi-config.page.html',
  styleUrls: [
    '../../../shared/setup-screens.css',
    '../../../shared/device-rows.css',
    './wifi-config.page.css',
  ],
  imports: [
    FormsModule,
    IonButton,
    IonCheckbox,
    IonContent,
    IonFooter,
    IonIcon,
    IonInput,
    IonSpinner,
    IonToolbar,
    ReadStateComponent,
    ShowPasswordComponent,
    StepHeaderComponent,
    TranslatePipe,
  ],
})
export default class WifiConfigPage {
  private readonly alerts = inject(AlertService);
  private readonly configuration = inject(DeviceConfiguration);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly mqtt = inject(MqttService);
  readonly screen = thisScreen();

  protected readonly nameOf = deviceName;
  protected step: 'network' | 'devices' | 'progress' = 'network';
  /** "Submit" has just come to lie where "Next" was: a slow second tap mustn't send before the list was seen. */
  protected isNew = false;
  protected ssid = '';
  protected password = '';
  protected showsPassword = false;
  /** By `qd_id`, as the two sets of devices that are online and that are ticked. */
  protected readonly online = new Set<string>();
  protected readonly selected_devices = new Set<string>();
  protected configure_devices: ConfiguredDevice[] = [];
  private wifi_details = { ssid: '', pass: '' };
  protected readonly groups = reading<Group[]>((ok, err) =>
    this.data.getSboards(
      this.local.getCurrentHome(),
      'room,swappliance,qevodevice,deviceType',
      (reply) => ok(this.group(reply)),
      err,
      { loader: false },
    ),
  );

  constructor() {
    onBackButton(() => this.goBack());
    addIcons({ checkmarkCircle, closeCircle, refresh, wifi });
    // A device that was given up may still have been only slow.
    this.configuration.taken.pipe(takeUntilDestroyed()).subscribe((id) => {
      const device = this.configure_devices.find(({ qd_id }) => qd_id === id);
      if (device) device.config_status = 'success';
    });
    this.screen.endsWith(inject(EventsService).subscribe('_mqt', this.hear));
  }

  protected get received() {
    return this.configure_devices.filter(({ config_status }) => config_status === 'success').length;
  }

  /** A device that never answers bars the way out by "Done". */
  protected get canCancel() {
    return (
      this.screen.fillsAll || this.configure_devices.some(({ config_status }) => config_status === 'failed')
    );
  }

  protected goBack() {
    if (this.step === 'devices') this.step = 'network';
    else void this.screen.close();
  }

  protected goNext() {
    // Devices take one byte for each character of a password.
    if (!this.ssid || !this.password || !isSendable(this.password))
      return void this.alerts.tell('WifiConfigPage.invalid', 'WifiConfigPage.wifissid');
    this.step = 'devices';
    this.isNew = true;
    setTimeout(() => (this.isNew = false), 1000);
  }

  // Which devices

  /** Those that can be reached are ticked. */
  private group({ rooms = [], other_devices = [] }: HomeDevices): Group[] {
    const groups = [...rooms, { devices: other_devices }].filter(({ devices }) => devices.length);
    for (const { qd_id } of groups.flatMap(({ devices }) => devices))
      if (this.isOnline(qd_id)) this.selected_devices.add(qd_id);
    return groups;
  }

  private isOnline(qd_id: string): boolean {
    const isOnline = this.mqtt.whatsMyStatus(qd_id);
    if (isOnline) this.online.add(qd_id);
    else this.online.delete(qd_id);
    return isOnline;
  }

  protected toggle(qd_id: string, isTicked: boolean) {
    if (isTicked) this.selected_devices.add(qd_id);
    else this.selected_devices.delete(qd_id);
  }

  protected tellOffline() {
    void this.alerts.tell('WifiConfigPage.offline', 'WifiConfigPage.retry');
  }

  protected lookAgain(device: UserDevice) {
    this.mqtt.unsafePublish(device.qd_id, { key: factoryRecord(device)?.encryptKey });
    if (this.isOnline(device.qd_id)) this.selected_devices.add(device.qd_id);
    else this.tellOffline();
  }

  // Sending it

  protected submit() {
    if (!this.selected_devices.size)
      return void this.alerts.tell('WifiConfigPage.alert', 'WifiConfigPage.checkboxAlert');
    this.wifi_details = { ssid: this.ssid, pass: getConfigWiFiPass(this.password) };
    this.configure_devices = this.groups.value!.flatMap(({ room_name, devices }) =>
      devices
        .filter(({ qd_id }) => this.selected_devices.has(qd_id))
        .map((device) => ({
          qd_id: device.qd_id,
          name: deviceName(device),
          room_name,
          config_status: 'loader' as const,
        })),
    );
    this.step = 'progress';
    for (const device of this.configure_devices) void this.configure(device);
  }

  protected async configure(device: ConfiguredDevice) {
    device.config_status = 'loader';
    const config = { wifi: [this.wifi_details] };
    const outcome = await this.configuration.configure(device.qd_id, config, undefined, TIMEOUT);
    if (outcome !== 'confirmed') device.config_status = 'failed';
  }

  private readonly hear = ({ device_id }: DeviceMessage) => void this.isOnline(device_id);
}

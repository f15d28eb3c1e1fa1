import { DecimalPipe } from '@angular/common';
import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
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
import { informationCircleOutline } from 'ionicons/icons';
import { thisScreen } from '../../../core/this-screen';
import type { DeviceFlag, FactoryDeviceInfo } from '../../../model/device';
import { signalBand } from '../../../model/device-health';
import type { DeviceHealthReport, DeviceLiveInfo } from '../../../model/device-health';
import { DataService } from '../../../services/data/data.service';
import { LocalComm } from '../../../services/links/local-comm.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';

const ACTIONS = [
  { text: 'resetDevice', action: 'reset' },
  { text: 'resetMCU', action: 'mcurst' },
  { text: 'deleteDevice', action: 'delDevice' },
] as const;

/** How a device has been in the last days and is now, and what may help if that isn't well. */
@Component({
  selector: 'page-device-health',
  templateUrl: './device-health.page.html',
  styleUrl: './device-health.page.css',
  imports: [
    DecimalPipe,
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
export default class DeviceHealthPage implements OnInit {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly lan = inject(LocalComm);
  private readonly local = inject(LocalService);
  readonly screen = thisScreen();

  @Input() details: DeviceHealthReport = {};
  /** The device's factory record. */
  @Input() device_ip?: FactoryDeviceInfo;
  @Input() mcu_supported?: DeviceFlag;
  /** The id of its factory record. */
  @Input() qevoDevice?: string;
  @Input() qevoDeviceId?: string;

  protected readonly signalBand = signalBand;
  /** Rows of what the device itself told; none while it is silent. */
  protected liveData?: { text: string; value: unknown }[];
  protected readonly actions = ACTIONS;

  constructor() {
    addIcons({ 'information-circle-outline': informationCircleOutline });
  }

  ngOnInit() {
    void this.readLiveData();
  }

  protected async ask(text: (typeof ACTIONS)[number]['text'], action: string) {
    const title = `DeviceHealthPage.${text}` as const;
    if (await this.alerts.confirm({ title, message: `${title}Msg`, ok: title }))
      this.data.postRPCFeature({ qd_id: this.qevoDeviceId, qevo_device_id: this.qevoDevice, action });
  }

  private async readLiveData(): Promise<void> {
    const { wifi_local_name, wifi_hot_name, apikey } = this.device_ip ?? {};
    const address = this.local.getLocalIp(wifi_local_name ?? (wifi_hot_name && `${wifi_hot_name}.local`));
    if (!address) return;
    try {
      const path = `${address}/info?apikey=${apikey}`;
      const info = (await this.lan.pingDevice('http://', path, this.device_ip)) as DeviceLiveInfo;
      const { version, mac, network, deviceip, rssi, mqttStatus } = info;
      const shown = {
        version,
        mac,
        network,
        deviceip,
        rssi,
        mqttStatus: mqttStatus ? 'Connected' : 'Disconnected',
      };
      this.liveData = Object.entries(shown)
        .filter(([, value]) => value)
        .map(([text, value]) => ({ text, value }));
    } catch {
      // The screen says so already.
    }
  }
}

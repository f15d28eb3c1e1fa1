import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { refresh } from 'ionicons/icons';
import type { ScannedNetwork } from '../../../model/device-setup';
import { macIDToDeviceId } from '../../../model/ids';
import { TT_API_INTENTS } from '../../../model/tables/lock-vendor';
import type { FoundGateway, GatewayInfo, WifiReport } from '../../../native/lock-kit';
import { AlertService } from '../../../services/ui/alert.service';
import { LoaderService } from '../../../services/ui/loader.service';
import { NetworkListComponent } from '../../../shared/network-list/network-list.component';
import { Sending } from '../../../shared/sending/sending';
import { VendorSetup } from '../shared/vendor-setup';
import type { VendorDevice } from '../shared/vendor-setup';
import { VendorSetupComponent } from '../shared/vendor-setup.component';

/** What a gateway is told that gets no Wi-Fi. */
const NO_NETWORK = 'UGME_ZH';

/** Adds a gateway of the lock vendor, through which its locks are reached from afar. */
@Component({
  selector: 'app-add-tong-gateway',
  templateUrl: './add-tong-gateway.page.html',
  styleUrls: ['../../../shared/setup-screens.css', './add-tong-gateway.page.css'],
  imports: [
    FormsModule,
    IonButton,
    IonCheckbox,
    IonFooter,
    IonIcon,
    IonSpinner,
    IonToolbar,
    NetworkListComponent,
    TranslatePipe,
    VendorSetupComponent,
  ],
})
export default class AddTongGatewayPage extends VendorSetup<VendorDevice> {
  private readonly alerts = inject(AlertService);
  private readonly loader = inject(LoaderService);

  readonly picture = 'MESH_GATEWAY';
  protected readonly before = {
    back: { scan: 'instructions', wifi: 'scan', name: 'wifi' },
    cancel: { wifi: 'scan' },
  } as const;
  protected readonly scanFailure = [
    'ETGS200',
    'AddTongGatewayPage.unableToScan',
    'AddTongGatewayPage.checkPower',
  ] as const;

  protected isBlinking = false;
  protected networks: ScannedNetwork[] = [];
  protected isScanningWifi = false;
  protected network?: ScannedNetwork;
  /** The network and its password. */
  private readonly choosing = new Sending();
  private wifiPassword?: string;

  constructor() {
    super();
    addIcons({ refresh });
  }

  protected find = (tell: (gateway: VendorDevice) => void) =>
    this.ble.tongTongScanGateways((found: FoundGateway) => {
      const { mAddress: address, name } = typeof found === 'string' ? JSON.parse(found) : found;
      tell({ address, name });
    });
  protected stopFinding = () => this.ble.tongTongStopScanGateways();

  protected override isReady() {
    this.step = 'instructions';
  }

  async choose(gateway: VendorDevice): Promise<void> {
    this.chosen = gateway;
    await this.stopScan();
    if (!this.screen.isOpen) return;
    void this.loader.showLoading();
    try {
      await this.ble.tongTongConnectGateway(gateway.address);
    } catch {
      const texts = ['AddTongGatewayPage.unableToConnect', 'AddTongGatewayPage.makeSureOn'] as const;
      return this.fail('ETGC200', ...texts, () => this.choose(gateway));
    } finally {
      void this.loader.dismiss();
    }
    if (!this.screen.isOpen) return;
    this.step = 'wifi';
    this.scanWifi();
  }

  // Its Wi-Fi

  protected scanWifi() {
    this.isScanningWifi = true;
    this.ble
      .tongTongScanWifi(this.chosen.address, (report) => this.hearWifi(report))
      .catch(() => (this.isScanningWifi = false));
  }

  private hearWifi(report: WifiReport) {
    if (report === 'OK') {
      this.isScanningWifi = false;
      return;
    }
    for (const { SSID, RSSI, ssid = SSID, rssi = RSSI } of report) {
      const isNew = ssid && !this.networks.some((known) => known.ssid === ssid);
      if (isNew) this.networks.push({ ssid, rssi: rssi ?? -100 });
    }
  }

  protected chooseNetwork = (network: ScannedNetwork) =>
    this.choosing.run(() => {
      this.network = network;
      return this.askForPassword();
    });

  private async askForPassword(): Promise<void> {
    const placeholder = this.text('AddTongGatewayPage.password');
    const answer = await this.alerts.ask({
      title: 'AddTongGatewayPage.password',
      message: 'AddTongGatewayPage.enterPassword',
      fields: [{ name: 'pswd', type: 'password', placeholder, value: this.wifiPassword ?? '' }],
      ok: 'common.okay',
    });
    if (!answer) this.network = this.wifiPassword = undefined;
    else if (answer['pswd']) await this.confirmPassword(answer['pswd'].trim());
  }

  private async confirmPassword(password: string): Promise<void> {
    if (!password)
      return this.alerts.tell('AddTongGatewayPage.emptyPassword', 'AddTongGatewayPage.emptyPasswordDesc');
    this.wifiPassword = password;
    const isRight = await this.alerts.confirm({
      title: 'AddTongGatewayPage.confirmPassword',
      message: 'AddTongGatewayPage.confirmPasswordDesc',
      ok: 'AddTongGatewayPage.confirmPasswordYes',
    });
    if (isRight) this.step = 'name';
    else this.wifiPassword = undefined;
  }

  // Into the home

  async setUp(): Promise<void> {
    this.step = 'working';
    let account: { uid: string; pass: string };
    try {
      account = await this.cloud.gatewayAccount();
    } catch {
      const texts = ['AddTongGatewayPage.noAccount', 'AddTongGatewayPage.checkInternet'] as const;
      return this.fail('ETGA200', ...texts, () => this.setUp());
    }
    if (!this.screen.isOpen) return;
    const { address } = this.chosen;
    let info: GatewayInfo;
    try {
      const network = this.network?.ssid ?? NO_NETWORK;
      info = await this.ble.tongTongInitGateway(
        address,
        account.uid,
        account.pass,
        network,
        this.wifiPassword,
      );
    } catch {
      // The Wi-Fi has to be chosen anew, for which the gateway has to be connected.
      return this.fail('ETGI200', ...NO_ROUTER, () => this.choose(this.chosen));
    }
    await this.register(info);
  }

  private async register(info: GatewayInfo, gatewayId?: unknown): Promise<void> {
    this.step = 'working';
    const { home_id, chosen } = this;
    const { address } = chosen;
    if (gatewayId === undefined) {
      const gateway = {
        home_id,
        gatewayAlias: this.name,
        gatewayNetMac: address,
        device_id: macIDToDeviceId(address),
      };
      try {
        const reply = await this.cloud.ask<{ gatewayId: unknown }>(TT_API_INTENTS.INIT_GATEWAY, gateway, {
          silent: true,
        });
        gatewayId = reply.gatewayId;
        this.PROCESS_MODALS.added();
      } catch {
        return this.fail('ETGI200', ...NO_ROUTER, () => this.register(info));
      }
    }
    const { modelNum, hardwareRevision, firmwareRevision } = info;
    const details = {
      home_id,
      gatewayId,
      modelNum,
      hardwareRevision,
      firmwareRevision,
      networkName: this.network?.ssid,
    };
    try {
      await this.cloud.ask(TT_API_INTENTS.UPLOAD_GATEWAY, details, { silent: true });
    } catch {
      const texts = ['AddTongGatewayPage.notUploaded', 'common.pleaseTryAgain'] as const;
      return this.fail('ETGU200', ...texts, () => this.register(info, gatewayId));
    }
    this.finish();
  }
}

const NO_ROUTER = ['AddTongGatewayPage.noRouter', 'AddTongGatewayPage.checkWifi'] as const;

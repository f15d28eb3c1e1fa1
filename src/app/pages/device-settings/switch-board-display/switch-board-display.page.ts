import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { copyOutline } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import type { DeviceConfig } from '../../../model/additional-settings';
import type { UserDevice } from '../../../model/device';
import { hasOption, networksOf } from '../../../model/device-options';
import type { DeviceOption } from '../../../model/device-options';
import type { DeviceSection } from '../../../model/device-sections';
import { deviceConfig } from '../../../model/device-setup';
import type { DeviceInSetup } from '../../../model/device-setup';
import { factoryRecord } from '../../../model/home-devices';
import { AdditionalSettingsSchema } from '../../../model/tables/additional-settings';
import { BLE_MESH_GATEWAYS, THIRD_PARTY_DEVICE_TYPES } from '../../../model/tables/device-types';
import { DataService } from '../../../services/data/data.service';
import { MqttService } from '../../../services/links/mqtt.service';
import { LocalService } from '../../../services/local.service';
import { PersistentStore } from '../../../services/store/persistent-store.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ClipboardService } from '../../../services/ui/clipboard.service';
import type { EditedDevice } from '../switch-board-edit/switch-board-edit.page';
import { DeviceDeletion } from './device-deletion';

/** What the device list hands over. */
interface OpenedDevice {
  /** Changes made here show in the list. */
  switchboard: UserDevice;
  homeName: string;
  homeId: string;
  roomName: string;
  room_id: string | null;
  roomData: DeviceSection[];
}

/** One device: what is known of it, and the way to all that can be set. */
@Component({
  selector: 'page-switch-board-display',
  templateUrl: './switch-board-display.page.html',
  styleUrl: './switch-board-display.page.css',
  imports: [
    IonBackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    IonListHeader,
    IonSelect,
    IonSelectOption,
    IonSpinner,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
  providers: [DeviceDeletion],
})
export class SwitchBoardDisplayPage {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly mqtt = inject(MqttService);
  private readonly navigation = inject(NavigationService);
  private readonly store = inject(PersistentStore);
  private readonly translate = inject(TranslateService);
  protected readonly clipboard = inject(ClipboardService);
  protected readonly deletion = inject(DeviceDeletion);

  protected readonly opened = this.navigation.state<OpenedDevice>();
  protected readonly device = this.opened.switchboard ?? this.goBack();
  private readonly factory = factoryRecord(this.device);
  protected readonly type = this.factory?.device_Type?.alias_name || this.device.device_type;
  /** Its partner's cloud must follow each change, and the app can't tell it of any. */
  protected readonly isPartners = this.factory?.third_party_device_type === THIRD_PARTY_DEVICE_TYPES.Ty;
  protected readonly gateways = (this.opened.roomData ?? [])
    .flatMap(({ devices }) => devices)
    .filter(({ device_type }) => BLE_MESH_GATEWAYS[device_type]);
  protected gateway?: UserDevice;

  /** What the device last reported of its settings. */
  private config?: DeviceConfig;
  protected networks = networksOf({});
  protected isLoading = true;
  /** The device was set up anew since the screen opened. */
  private isConfigured = false;

  private readonly options: { name: DeviceOption; open?: () => unknown }[] = [
    { name: 'warranty', open: () => this.checkDeviceWarranty() },
    { name: 'health', open: () => this.checkDeviceHealth() },
    { name: 'configure', open: () => this.configureSwitchBoard() },
    { name: 'sensors', open: () => this.configureSensors() },
    { name: 'wifi', open: () => this.goToManageWiFiNetworks() },
    { name: 'sms', open: () => this.goToManageSMS() },
    { name: 'changeGateway' },
    { name: 'curtain', open: () => this.configureSwitchBoard(true) },
    { name: 'dongle', open: () => this.goToPairingDongle() },
    { name: 'addSettings', open: () => this.checkForAdditionalSetting() },
    { name: 'hideSwitches', open: () => this.goToSwitchesList() },
    { name: 'resetDevice', open: () => this.goToDeviceReset() },
  ];

  constructor() {
    addIcons({ 'copy-outline': copyOutline });
    if (this.opened.switchboard) this.getCurrentConfig();
  }

  protected get shownOptions() {
    return this.options.filter(({ name }) => hasOption(name, this.device, this.networks));
  }

  protected async goToEditSwitchBoard() {
    const { opened, device } = this;
    const { _id: switchBoardId } = device;
    const inputs = { editSwitchboard: device, homeId: opened.homeId, room_id: opened.room_id, switchBoardId };
    const edited = await this.navigation.open<EditedDevice | 0>('SwitchBoardEditPage', inputs);
    if (!edited) return;
    device.device_name = edited.name;
    if (edited.roomId === undefined || edited.roomId === opened.room_id) return;
    opened.room_id = edited.roomId;
    opened.roomName = edited.room_name;
  }

  protected changeGateway(gateway: UserDevice) {
    const before = this.gateway;
    this.gateway = gateway;
    this.data.postChangeGateway(
      { device_id: this.device.qd_id, gateway_UDid: gateway._id, gateway_qd_id: gateway.qd_id },
      undefined,
      () => (this.gateway = before),
    );
  }

  private getCurrentConfig() {
    this.data.getCurrentDeviceConfig(
      this.local.getCurrentHome()!,
      this.device._id,
      ({ device_config }) => {
        this.isLoading = false;
        if (!device_config) return;
        this.config = device_config;
        this.networks = networksOf(device_config);
      },
      () => (this.isLoading = false),
      { loader: false },
    );
  }

  protected get version() {
    return this.config?.['version'] as string | undefined;
  }

  private checkDeviceWarranty() {
    this.data.getUserDeviceWarranty(this.device._id, 'warranty_information', (details) =>
      this.navigation.open<unknown>('WarrantyDetailsPage', { details }),
    );
  }

  private checkDeviceHealth() {
    const { qd_id, mcu_supported, qevo_device_id } = this.device;
    this.readAddresses();
    const timeto = new Date();
    const timefrom = new Date(timeto);
    timefrom.setDate(timefrom.getDate() - 7);
    this.data.postUserDeviceHealth({ device_id: qd_id, timefrom, timeto }, (details) =>
      this.navigation.open<unknown>('DeviceHealthPage', {
        details,
        device_ip: this.factory,
        mcu_supported,
        qevoDevice: qevo_device_id,
        qevoDeviceId: qd_id,
      }),
    );
  }

  /** The device itself tells more of its health, if it is found on the local network. */
  private readAddresses() {
    this.data.getDeviceIPs(
      this.local.getCurrentHome()!,
      async (addresses) => {
        if (!Object.keys(addresses ?? {}).length) return;
        await this.store.setPlainData('qevo_domainMap2', JSON.stringify(addresses));
        await this.local.updateDomainMap2();
      },
      undefined,
      { loader: false, silent: true },
    );
  }

  /** The device gets its Wi-Fi anew; where it was on the local network counts no more then. */
  private configureSwitchBoard(isAnew = false) {
    const { device, factory } = this;
    const { wifi_exp = '', alias_name } = factory?.device_Type ?? {};
    if (isAnew || !this.isConfigured) {
      if (factory?.wifi_hot_name) this.local.setLocalIp(factory.wifi_hot_name, '');
      this.isConfigured = true;
    }
    const device_details: DeviceInSetup = {
      wifi_hot_name: wifi_exp + device.qd_id,
      type_name: factory?.dev_type ?? '',
      type_alias_name: alias_name,
      apikey: factory?.apikey,
      apiSecret: factory?.apiSecret,
      device_id: device.qd_id,
    };
    void this.navigation.open('SwitchBoardConfigPage', {
      device_details,
      config_obj: deviceConfig(),
      home_id: this.opened.homeId,
      step_no: 1,
      PROCESS_MODALS: [],
    });
  }

  private configureSensors() {
    const { _id: device_mongo_id, qd_id: device_id } = this.device;
    if (!this.mqtt.whatsMyStatus(device_id)) return this.alert('deviceOffline', 'makeSure');
    // Read anew: a sensor that isn't shown in its slot would be taken out of it.
    this.data.getCurrentDeviceConfig(
      this.local.getCurrentHome()!,
      device_mongo_id,
      ({ device_config: current_config_from_server }) =>
        this.navigation.open('SensorConfig2Page', {
          device_details: { device_id, device_mongo_id },
          current_config_from_server,
        }),
    );
  }

  private goToManageWiFiNetworks() {
    const { saved: _networks, max_networks } = this.networks;
    const device_info = { ...this.factory, max_networks };
    void this.navigation.push('ManageDeviceWifiPage', { _networks, device_info });
  }

  private goToManageSMS() {
    const { phone_number, device_pin } = this.factory ?? {};
    if (!phone_number || !device_pin) return this.alert('sorry', 'sorryText');
    void this.navigation.push('ManageSmsAccessPage', { device_details: { phone_number, device_pin } });
  }

  private goToPairingDongle() {
    void this.navigation.push('PairLockPage', { lock_obj: this.device });
  }

  private checkForAdditionalSetting() {
    const { _id: userDeviceID, qd_id: qevoDeviceID } = this.device;
    const asked = Object.keys(AdditionalSettingsSchema).join(',');
    this.data.getUserDeviceAdditionalSettings(userDeviceID, asked, ({ message, features: settings }) => {
      if (message)
        return void this.alerts.showAlert(this.translate.instant('SwitchBoardDisplayPage.features'), message);
      const deviceConfig = this.config;
      void this.navigation.open('AddtionalSettingsPage', {
        deviceConfig,
        settings,
        userDeviceID,
        qevoDeviceID,
      });
    });
  }

  private goToSwitchesList() {
    const { switch_appliances: switch_shortcuts } = this.device;
    void this.navigation.open('SwitchesListPage', { mode: 'switch_edit', switch_shortcuts });
  }

  private goToDeviceReset() {
    this.data.getDeviceResetPattern(this.factory?.device_Type?._id ?? '', (type_details) =>
      this.navigation.open<unknown>('CreatesboardPage', { type_details, how_to_reset: true, step_no: 0 }),
    );
  }

  private alert(header: string, message: string) {
    const text = (key: string) => this.translate.instant(`SwitchBoardDisplayPage.${key}`);
    void this.alerts.showAlert(text(header), text(message));
  }

  /** After a reload nobody knows which device was shown. */
  private goBack(): UserDevice {
    void this.navigation.navigateRoot('SboardListPage');
    return { _id: '', qd_id: '', device_name: '', device_type: '' };
  }
}

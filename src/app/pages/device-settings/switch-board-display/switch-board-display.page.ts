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
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { copyOutline } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { Setups } from '../../../core/setups.service';
import { thisScreen } from '../../../core/this-screen';
import type { DeviceConfig, PartnerDevice } from '../../../model/additional-settings';
import type { UserDevice } from '../../../model/device';
import { hasOption, networksOf } from '../../../model/device-options';
import type { DeviceOption } from '../../../model/device-options';
import type { DeviceSection } from '../../../model/device-sections';
import { setupConfig } from '../../../model/device-setup';
import type { DeviceInSetup } from '../../../model/device-setup';
import { deviceName, factoryRecord } from '../../../model/home-devices';
import { AdditionalSettingsSchema } from '../../../model/tables/additional-settings';
import {
  BLE_MESH_GATEWAYS,
  THIRD_PARTY_DEVICE_TYPES,
  TUYA_DOOR_BELL_DPS,
} from '../../../model/tables/device-types';
import { answerOf } from '../../../services/data/call-table';
import { DataService } from '../../../services/data/data.service';
import { reading } from '../../../services/data/reading';
import { QUIETLY } from '../../../services/data/requests';
import { MqttService } from '../../../services/links/mqtt.service';
import { TyService } from '../../../services/links/ty.service';
import { LocalService } from '../../../services/local.service';
import { PersistentStore } from '../../../services/store/persistent-store.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ClipboardService } from '../../../services/ui/clipboard.service';
import { SendsDirective } from '../../../shared/sending/sending';
import { DeviceDeletion } from './device-deletion';

/** What the device list hands over. */
interface OpenedDevice {
  /** Changes made here show in the list. */
  switchboard: UserDevice;
  homeName: string;
  homeId: string;
  roomName?: string;
  room_id?: string | null;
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
    SendsDirective,
    TranslatePipe,
  ],
  providers: [DeviceDeletion],
})
export default class SwitchBoardDisplayPage {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly mqtt = inject(MqttService);
  private readonly navigation = inject(NavigationService);
  private readonly setups = inject(Setups);
  private readonly store = inject(PersistentStore);
  private readonly ty = inject(TyService);
  protected readonly clipboard = inject(ClipboardService);
  protected readonly deletion = inject(DeviceDeletion);
  readonly screen = thisScreen();

  readonly given = this.navigation.given<OpenedDevice>();
  protected readonly device = this.given.switchboard;
  private readonly factory = factoryRecord(this.device);
  protected readonly type = this.factory?.device_Type?.alias_name || this.device.device_type;
  protected readonly gateways = this.given.roomData
    .flatMap(({ devices }) => devices)
    .filter(({ device_type }) => BLE_MESH_GATEWAYS[device_type]);
  protected gateway?: UserDevice;

  /** What the device last reported of its settings. */
  protected readonly config = reading<{ device_config?: DeviceConfig }>((ok, err, options) =>
    this.data.getCurrentDeviceConfig(this.local.getCurrentHome()!, this.device._id, ok, err, {
      loader: false,
      ...options,
    }),
  );
  /** Of a device that belongs to the partner cloud. */
  protected readonly partner =
    this.factory?.third_party_device_type === THIRD_PARTY_DEVICE_TYPES.Ty
      ? reading<PartnerDevice>((ok, err) => this.askPartner().then(ok, err))
      : undefined;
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
  }

  protected get name() {
    return deviceName(this.device);
  }

  protected get networks() {
    return networksOf(this.config.value?.device_config ?? {});
  }

  protected get version() {
    return this.config.value?.device_config?.['version'] as string | undefined;
  }

  protected get isOnBattery() {
    return String(this.partner?.value?.dps?.[TUYA_DOOR_BELL_DPS['POWER_SOURCE']]) === '0';
  }

  protected get shownOptions() {
    return this.options.filter(({ name }) => hasOption(name, this.device, this.networks));
  }

  private async askPartner(): Promise<PartnerDevice> {
    const { ty_dev_id: devId = '', ty_home_id: homeId = '' } = this.device.meta ?? {};
    return JSON.parse(await this.ty.getDeviceData({ devId, homeId }));
  }

  protected async goToEditSwitchBoard() {
    const { given, device } = this;
    const { _id: switchBoardId } = device;
    const inputs = { editSwitchboard: device, homeId: given.homeId, room_id: given.room_id, switchBoardId };
    const edited = await this.navigation.open('SwitchBoardEditPage', inputs);
    if (!edited) return;
    device.device_name = edited.name;
    if (edited.roomId === undefined || edited.roomId === given.room_id) return;
    given.room_id = edited.roomId;
    given.roomName = edited.room_name;
  }

  protected async changeGateway(gateway: UserDevice) {
    const before = this.gateway;
    this.gateway = gateway;
    const { _id: gateway_UDid, qd_id: gateway_qd_id } = gateway;
    const order = { device_id: this.device.qd_id, gateway_UDid, gateway_qd_id };
    if ((await this.data.ask.postChangeGateway(order)) === undefined) this.gateway = before;
  }

  private async checkDeviceWarranty() {
    const details = await this.data.ask.getUserDeviceWarranty(this.device._id, 'warranty_information');
    if (details && this.screen.isShown) void this.navigation.open('WarrantyDetailsPage', { details });
  }

  private async checkDeviceHealth() {
    const { qd_id: device_id, mcu_supported, qevo_device_id: qevoDevice } = this.device;
    this.readAddresses();
    const timeto = new Date();
    const timefrom = new Date(timeto);
    timefrom.setDate(timefrom.getDate() - 7);
    const details = await this.data.ask.postUserDeviceHealth({ device_id, timefrom, timeto });
    if (!details || !this.screen.isShown) return;
    const inputs = { details, device_ip: this.factory, mcu_supported, qevoDevice, qevoDeviceId: device_id };
    void this.navigation.open('DeviceHealthPage', inputs);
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
  private async configureSwitchBoard(isAnew = false): Promise<void> {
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
    const inputs = { device_details, config_obj: setupConfig(), home_id: this.given.homeId, step_no: 1 };
    await this.setups.begin('SwitchBoardConfigPage', inputs);
    // It may be in another network now, and the phone on its way back from the device's own.
    this.config.load(QUIETLY);
  }

  private async configureSensors() {
    const { _id: device_mongo_id, qd_id: device_id } = this.device;
    if (!this.mqtt.whatsMyStatus(device_id)) return this.alert('deviceOffline', 'makeSure');
    // Read anew: a sensor that isn't shown in its slot would be taken out of it.
    const reply = await this.data.ask.getCurrentDeviceConfig(this.local.getCurrentHome()!, device_mongo_id);
    if (!reply || !this.screen.isShown) return;
    void this.navigation.open('SensorConfig2Page', {
      device_details: { device_id, device_mongo_id },
      current_config_from_server: reply.device_config,
    });
  }

  private goToManageWiFiNetworks() {
    void this.navigation.push('ManageDeviceWifiPage', { _networks: this.networks.saved! });
  }

  private goToManageSMS() {
    const { phone_number, device_pin } = this.factory ?? {};
    if (!phone_number || !device_pin) return this.alert('sorry', 'sorryText');
    void this.navigation.push('ManageSmsAccessPage', { device_details: { phone_number, device_pin } });
  }

  private goToPairingDongle() {
    void this.navigation.push('PairLockPage', { lock_obj: this.device });
  }

  private async checkForAdditionalSetting() {
    const { _id: userDeviceID, qd_id: qevoDeviceID } = this.device;
    if (this.partner) return this.openPartnerSettings();
    const asked = Object.keys(AdditionalSettingsSchema).join(',');
    const home = this.local.getCurrentHome()!;
    const [reply, current] = await Promise.all([
      this.data.ask.getUserDeviceAdditionalSettings(userDeviceID, asked),
      // Read anew: a backlight is sent as a whole. All else can be set without.
      answerOf<{ device_config?: DeviceConfig }>((ok, err) =>
        this.data.getCurrentDeviceConfig(home, userDeviceID, ok, err, { silent: true }),
      ),
    ]);
    if (!reply || !this.screen.isShown) return;
    const { message, features: settings } = reply;
    if (message) return void this.alerts.tell('SwitchBoardDisplayPage.features', { text: message });
    void this.navigation.open('AddtionalSettingsPage', {
      deviceConfig: current?.device_config,
      settings,
      userDeviceID,
      qevoDeviceID,
    });
  }

  private openPartnerSettings() {
    const { value: tp_device_details } = this.partner!;
    if (tp_device_details?.dps)
      return void this.navigation.open('AddtionalSettingsPage', {
        third_party_device_type: THIRD_PARTY_DEVICE_TYPES.Ty,
        tp_device_details,
      });
    // One that is on its way would be given up for the new one.
    if (this.partner!.state !== 'waiting') this.partner!.load();
    void this.alerts.tell('common.error', 'SwitchBoardDisplayPage.unableToGetData');
  }

  private goToSwitchesList() {
    const { switch_appliances: switch_shortcuts } = this.device;
    void this.navigation.open('SwitchesListPage', { mode: 'switch_edit', switch_shortcuts });
  }

  private async goToDeviceReset() {
    const type_details = await this.data.ask.getDeviceResetPattern(this.factory?.device_Type?._id ?? '');
    if (type_details && this.screen.isShown)
      void this.navigation.open('CreatesboardPage', { type_details, how_to_reset: true });
  }

  private alert(title: 'deviceOffline' | 'sorry', message: 'makeSure' | 'sorryText') {
    void this.alerts.tell(`SwitchBoardDisplayPage.${title}`, `SwitchBoardDisplayPage.${message}`);
  }
}

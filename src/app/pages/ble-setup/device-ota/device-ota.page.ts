import { Component, inject } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { FormsModule } from '@angular/forms';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { alertCircle, checkmarkCircle, closeCircle } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import { Connectivity } from '../../../model/device';
import type { DeviceFirmwares, FirmwareImage, HomeDevices, UserDevice } from '../../../model/device';
import { deviceName, factoryRecord } from '../../../model/home-devices';
import { keptFile } from '../../../native/files';
import { Platform } from '../../../native/platform';
import { DataService } from '../../../services/data/data.service';
import { reading } from '../../../services/data/reading';
import { BLEService } from '../../../services/links/ble.service';
import { AlertService } from '../../../services/ui/alert.service';
import { DeviceList } from '../../../shared/device-list.service';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { SendsDirective, Sending } from '../../../shared/sending/sending';

/** A device of the mesh that may get another firmware. */
interface MeshDevice {
  qd_id: string;
  name: string;
  /** Of its node; NaN for one that the mesh doesn't know. */
  address: number;
  hasGateway: boolean;
  isReachable: boolean;
  selected: boolean;
  updates: FirmwareImage[];
  selected_firmware?: FirmwareImage;
  /** In percent. */
  ota_progress: number;
  ota_icon?: 'loader' | 'success' | 'fail';
  ota_error?: 'otaFailed' | 'downloadFailed';
}

/** Gives the devices of the home's Bluetooth mesh another firmware. */
@Component({
  selector: 'page-device-ota',
  templateUrl: './device-ota.page.html',
  styleUrls: [
    '../../../shared/setup-screens.css',
    '../../../shared/device-rows.css',
    './device-ota.page.css',
  ],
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
    IonSelect,
    IonSelectOption,
    IonSpinner,
    IonTitle,
    IonToolbar,
    ReadStateComponent,
    SendsDirective,
    TranslatePipe,
  ],
})
export default class DeviceOtaPage implements ViewWillEnter {
  private readonly alerts = inject(AlertService);
  private readonly ble = inject(BLEService);
  private readonly data = inject(DataService);
  private readonly deviceList = inject(DeviceList);
  private readonly platform = inject(Platform);
  readonly screen = thisScreen();

  readonly given = inject(NavigationService).state<{ homeName: string }>();
  protected step: 'devices' | 'images' = 'devices';
  protected groups?: { room_name?: string; devices: MeshDevice[] }[];
  protected no_devices = false;
  protected readonly list = reading<HomeDevices>((ok, err) =>
    this.deviceList.read((reply) => {
      this.handleDevicesListResponse(reply);
      ok(reply);
    }, err),
  );
  protected readonly asking = new Sending();
  protected readonly updating = new Sending();
  /** Those that the backend has images for, in its order. */
  private updatable: MeshDevice[] = [];

  constructor() {
    addIcons({ alertCircle, checkmarkCircle, closeCircle });
    void this.getDevicesFromCache();
  }

  ionViewWillEnter() {
    if (this.step !== 'devices' || this.list.state === 'waiting') return;
    for (const device of this.ticked) device.selected = false;
    this.list.load();
  }

  // Which devices

  private async getDevicesFromCache(): Promise<void> {
    const list = await this.deviceList.kept();
    if (list && !this.groups && !this.no_devices) this.handleDevicesListResponse(list);
  }

  /** The list may come late: what was chosen on the one before stays so. */
  private handleDevicesListResponse({ rooms, other_devices }: HomeDevices) {
    if (this.step === 'images') return;
    this.no_devices = rooms?.length === 0 && other_devices?.length === 0;
    if (!rooms || !other_devices) return;
    const ticked = this.ticked.map(({ qd_id }) => qd_id);
    const take = (device: UserDevice) => prepare(device, ticked.includes(device.qd_id));
    this.groups = [...rooms, { room_name: undefined, devices: other_devices }]
      .map(({ room_name, devices }) => ({ room_name, devices: devices.filter(isInMesh).map(take) }))
      .filter(({ devices }) => devices.length);
    this.ble.BLEMeshonoffstatus(
      (nodes) => {
        const online = nodes.filter(({ onlineState }) => onlineState !== 'OFFLINE');
        const addresses = online.map(({ meshAddress }) => meshAddress);
        for (const device of this.devices)
          device.isReachable = device.hasGateway && addresses.includes(device.address);
      },
      () => console.warn('The mesh does not tell who is there'),
    );
  }

  private get devices() {
    return this.groups?.flatMap(({ devices }) => devices) ?? [];
  }

  private get ticked() {
    return this.devices.filter(({ selected }) => selected);
  }

  protected getDeviceFirmwares() {
    const device_id = this.ticked.map(({ qd_id }) => qd_id);
    if (!device_id.length) return void this.alerts.tell('DeviceOtaPage.alert', 'DeviceOtaPage.selectOne');
    void this.asking.run(async () => {
      const records = await this.data.ask.postDeviceFirmwares({ device_id });
      if (records) this.offer(records);
    });
  }

  private offer(records: DeviceFirmwares[]) {
    const { ticked } = this;
    this.no_devices = !records.length;
    this.updatable = records.flatMap(({ device_id, updates }) => {
      const device = ticked.find(({ qd_id }) => qd_id === device_id);
      return device ? [Object.assign(device, { updates })] : [];
    });
    this.groups = this.groups!.map(({ room_name, devices }) => ({
      room_name,
      devices: devices.filter((device) => ticked.includes(device)),
    })).filter(({ devices }) => devices.length);
    this.step = 'images';
  }

  // The updates

  protected get canUpdate() {
    return this.updatable.some(isDue);
  }

  /** One after the other: the mesh has no room for more. */
  protected updateDevices = () =>
    this.updating.run(async () => {
      for (const device of this.updatable.filter(isDue)) if (this.screen.isOpen) await this.update(device);
    });

  private async update(device: MeshDevice): Promise<void> {
    Object.assign(device, { ota_progress: 0, ota_icon: 'loader', ota_error: undefined });
    const { filepath } = device.selected_firmware!;
    const mayWrite = () => this.ble.checkFileSystemAvailability();
    let isFetched = false;
    try {
      const path = await keptFile(filepath, this.platform.isIos, mayWrite);
      isFetched = true;
      const tell = (percent: number) => (device.ota_progress = percent);
      await this.ble.BLEMeshDeviceOTA(device.address, path, tell, this.screen);
      Object.assign(device, { ota_progress: 100, ota_icon: 'success' });
    } catch (error) {
      console.warn('No update', (error as Error).message);
      device.ota_icon = 'fail';
      device.ota_error = isFetched ? 'otaFailed' : 'downloadFailed';
    }
  }

  protected async otaretry(device: MeshDevice): Promise<void> {
    const message = `DeviceOtaPage.${device.ota_error!}` as const;
    if (device.ota_error === 'downloadFailed') return this.alerts.tell('common.error', message);
    const question = { title: 'common.error', message, cancel: 'common.close', ok: 'common.retry' } as const;
    if (!(await this.alerts.confirm(question)) || !this.screen.isOpen) return;
    await this.updating.run(() => this.update(device));
    if (device.ota_icon === 'success' && this.screen.isShown)
      void this.alerts.tell('common.success', 'DeviceOtaPage.otaSuccess');
  }
}

const isInMesh = (device: UserDevice) => factoryRecord(device)?.connectivity_type === Connectivity.BLE_MESH;

/** Chosen, and not updated yet. */
const isDue = ({ address, selected_firmware, ota_icon }: MeshDevice) =>
  !!address && !!selected_firmware && ota_icon !== 'success';

function prepare(device: UserDevice, selected: boolean): MeshDevice {
  return {
    qd_id: device.qd_id,
    name: deviceName(device),
    address: parseInt(device.meta?.provision_data?.node?.unicastAddress ?? '', 16),
    hasGateway: !!device.gateway_qd_id,
    isReachable: false,
    selected,
    updates: [],
    ota_progress: 0,
  };
}

import { Component, DestroyRef, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { alertCircle, checkmarkCircle, closeCircle, playSkipForward, qrCode } from 'ionicons/icons';
import { timer } from 'rxjs';
import type { Subscription } from 'rxjs';
import type { SetupSteps } from '../../../core/setups.service';
import { thisScreen } from '../../../core/this-screen';
import type { DeviceTypeRecord, UserDevice } from '../../../model/device';
import type { UnpackedDevice } from '../../../model/device-setup';
import { macIDToDeviceId, serverId } from '../../../model/ids';
import { provisionData } from '../../../model/mesh';
import type { MeshNetwork, MeshScanReport } from '../../../model/mesh';
import { BLE_MESH_GATEWAYS } from '../../../model/tables/device-types';
import { barcodeScanner } from '../../../native/scanner';
import { DataService } from '../../../services/data/data.service';
import { BLEService } from '../../../services/links/ble.service';
import { textsOf } from '../../../services/texts';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import { RoomChoice } from '../../../shared/room-choice/room-choice.service';
import type { Placeable } from '../../../shared/room-choice/room-choice.service';
import { RoomFieldComponent } from '../../../shared/room-choice/room-field.component';
import { StepHeaderComponent } from '../../../shared/step-header/step-header.component';

type FoundNode = MeshScanReport['devices'][number];

/** A node that waits to be added. */
interface ListedNode extends FoundNode, Placeable {
  device: UnpackedDevice;
  checked: boolean;
  selected_gateway?: UserDevice;
  device_name: string;
  state: 'waiting' | 'adding' | 'added' | 'failed';
}

const FAILURES = {
  EMD0001: 'scanFailed',
  EMD0002: 'scanFailed',
  EMD0005: 'failedToSync',
} as const;

const SCAN_TIMEOUT = 60_000;

/** Takes new lights and switches into the home's Bluetooth mesh, several at a time. */
@Component({
  selector: 'add-mesh-device',
  templateUrl: './add-mesh-device.page.html',
  styleUrls: [
    '../../../shared/setup-screens.css',
    '../../../shared/device-rows.css',
    './add-mesh-device.page.css',
  ],
  providers: [RoomChoice],
  imports: [
    FormsModule,
    IonButton,
    IonCheckbox,
    IonContent,
    IonFooter,
    IonIcon,
    IonInput,
    IonSelect,
    IonSelectOption,
    IonSpinner,
    IonToolbar,
    RoomFieldComponent,
    StepHeaderComponent,
    TranslatePipe,
  ],
})
export default class AddMeshDevicePage implements OnInit {
  private readonly alerts = inject(AlertService);
  private readonly ble = inject(BLEService);
  private readonly data = inject(DataService);
  private readonly destroyed = inject(DestroyRef);
  private readonly toasts = inject(ToastService);
  private readonly text = textsOf('AddMeshDevicePage');
  readonly screen = thisScreen();
  private readonly rooms = inject(RoomChoice);

  @Input({ required: true }) homeId!: string;
  @Input() roomData: { devices: UserDevice[] }[] = [];
  @Input({ required: true }) PROCESS_MODALS!: SetupSteps;

  protected step: 'gateway' | 'code' | 'codes' | 'nodes' | 'all' | 'some' | 'none' | 'error' = 'code';
  protected gateways: UserDevice[] = [];
  protected selected_gateway?: UserDevice;
  /** The ids of a QR code: then only those that are ticked are looked for. */
  protected qr_scanned_devices?: { device_id: string; checked: boolean }[];
  protected scanned_devices: ListedNode[] = [];
  protected show_scanning_loader = false;
  protected adding_in_progress = false;
  /** Nodes were added, or tried. */
  protected add_step = false;
  protected errorObject?: { code: string; head: string; message: string };
  private scanEnd?: Subscription;

  constructor() {
    addIcons({ alertCircle, checkmarkCircle, closeCircle, playSkipForward, qrCode });
  }

  ngOnInit() {
    const devices = this.roomData.flatMap((group) => group.devices);
    this.gateways = devices.filter(({ device_type }) => BLE_MESH_GATEWAYS[device_type]);
    this.begin();
    this.rooms.load(this.homeId);
  }

  protected begin() {
    this.step = this.gateways.length ? 'gateway' : 'code';
    this.qr_scanned_devices = undefined;
    // What failed can be tried again.
    this.add_step = false;
  }

  // Looking for nodes

  protected async scan(): Promise<void> {
    let text: string;
    try {
      const prompt = 'Scan QR located on device / warranty card';
      text = (await barcodeScanner.scan({ prompt, torch: true })).text;
    } catch (error) {
      return void this.toasts.bottomToast_Short((error as Error).message);
    }
    if (!text) return void this.toasts.bottomToast_Short(this.text('invalidQR'));
    this.qr_scanned_devices = text.split(',').map((device_id) => ({ device_id, checked: false }));
    this.step = 'codes';
  }

  protected scanTicked() {
    if (this.qr_scanned_devices!.some(({ checked }) => checked)) void this.scanDevices();
    else void this.alerts.tell('AddMeshDevicePage.alert', 'AddMeshDevicePage.selectOne');
  }

  protected async scanDevices(): Promise<void> {
    this.step = 'nodes';
    this.show_scanning_loader = true;
    try {
      await this.bleInit();
    } catch {
      return this.fail('EMD0001');
    }
    this.scanEnd?.unsubscribe();
    this.scanEnd = timer(SCAN_TIMEOUT)
      .pipe(takeUntilDestroyed(this.destroyed))
      .subscribe(() => (this.show_scanning_loader = false));
    this.ble.BLEMeshScanDevices(
      ({ devices }) => this.list(devices),
      // What has been found can be added without a scan.
      () => this.step === 'nodes' && !this.adding_in_progress && this.fail('EMD0002'),
    );
  }

  private async bleInit(): Promise<void> {
    if (!this.ble.getBleInit()) return this.ble.startMesh();
    this.ble.BLEMeshChecks().catch((error) => console.warn('Mesh:', error.message));
  }

  /** Lists those that the backend knows as new devices of ours. */
  private list(found: FoundNode[]) {
    const wanted = this.qr_scanned_devices
      ?.filter(({ checked }) => checked)
      .map(({ device_id }) => device_id);
    const nodes = found.filter(
      (node) => node.nodeInfo.macAddress && !this.isListed(node) && (wanted?.includes(idOf(node)) ?? true),
    );
    if (!nodes.length || !this.screen.isOpen) return;
    const device_ids = nodes.map(idOf);
    const take = ({ devices }: { devices: UnpackedDevice[] }) => {
      for (const device of devices)
        for (const node of nodes)
          if (idOf(node) === device.device_id && !this.isListed(node))
            this.scanned_devices.push({
              ...node,
              device,
              checked: true,
              selected_gateway: this.selected_gateway,
              device_name: '',
              state: 'waiting',
            });
    };
    this.data.postCheckExistingDevices({ device_ids }, take, undefined, { loader: false });
  }

  protected needsRoom = ({ is_stable }: DeviceTypeRecord) => Number(is_stable) !== 0;

  private isListed = ({ nodeInfo: { macAddress } }: FoundNode) =>
    this.scanned_devices.some(({ nodeInfo }) => nodeInfo.macAddress === macAddress);

  // Adding them

  protected save() {
    if (this.add_step) return;
    const isIncomplete = ({ checked, device_name, roomId, device: { device_Type: model } }: ListedNode) =>
      checked && (!device_name || (!roomId && model.room_not_valid !== 1 && this.needsRoom(model)));
    if (this.scanned_devices.some(isIncomplete))
      void this.alerts.tell('AddMeshDevicePage.alert', 'AddMeshDevicePage.missing');
    else void this.addDevices();
  }

  private async addDevices(): Promise<void> {
    this.adding_in_progress = this.add_step = true;
    this.show_scanning_loader = false;
    for (const node of this.scanned_devices.filter(({ checked, state }) => checked && state !== 'added')) {
      // The gateways still have to hear of those that were added before the user left.
      if (!this.screen.isOpen) break;
      node.state = 'adding';
      node.state = await this.add(node).then(
        () => 'added',
        () => 'failed',
      );
    }
    try {
      for (const gateway of this.gateways) {
        await this.ble.RPCTOGatewayToGetChildren(gateway);
        await this.ble.BLEMeshupdateMeshInfoFromServer(this.homeId);
      }
    } catch {
      return this.fail('EMD0005');
    } finally {
      this.adding_in_progress = false;
    }
    const isAdded = ({ state }: ListedNode) => state === 'added';
    if (!this.scanned_devices.some(isAdded)) this.step = 'none';
    else this.step = this.scanned_devices.every(isAdded) ? 'all' : 'some';
  }

  private async add(node: ListedNode): Promise<void> {
    const { deviceUUID } = node.nodeInfo;
    const answer = await this.ble.BLEMeshProvAddDevice(deviceUUID);
    const network: MeshNetwork = typeof answer === 'string' ? JSON.parse(answer) : answer;
    const provision_data = provisionData(network, deviceUUID);
    if (!provision_data.node) throw new Error('The node has not joined');
    const { device, selected_gateway: gateway = this.selected_gateway, roomId, device_name } = node;
    const body = {
      gateway_qd_id: gateway?.qd_id,
      gateway_UDid: gateway && serverId(gateway),
      device: device.device_id,
      room: roomId,
      home: this.homeId,
      device_type: device.device_Type.identifier,
      name: device_name,
      s_type: 'ir',
      qevo_device_id: device._id,
      provision_data,
    };
    const made = await this.data.askCreateSboard(body);
    // Refused, it may be there all the same: an earlier answer can have been lost.
    this.PROCESS_MODALS.added();
    if (made === undefined) throw new Error('The backend has not taken the node');
  }

  private fail(code: keyof typeof FAILURES) {
    const texts = FAILURES[code];
    this.errorObject = { code, head: this.text(`${texts}Head`), message: this.text(`${texts}Message`) };
    this.show_scanning_loader = false;
    this.step = 'error';
  }
}

const idOf = ({ nodeInfo }: FoundNode) => macIDToDeviceId(nodeInfo.macAddress);

import { Component, Input, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import type { SetupSteps } from '../../../core/setups.service';
import { thisScreen } from '../../../core/this-screen';
import { factoryRecord, listDevices } from '../../../model/home-devices';
import type { ListedDevice } from '../../../model/home-devices';
import { cameraFault, makeCameraUrl } from '../../../model/ip-cameras';
import type { CameraAccess, CameraSetup } from '../../../model/ip-cameras';
import { CAMERAS, CAMERA_CONNECTIVITY_TYPES, CAMERA_TYPES } from '../../../model/tables/cameras';
import type { CameraBrand, CameraModel } from '../../../model/tables/cameras';
import { QEVO_DEVICE_CONNECTIVITY_TYPES } from '../../../model/tables/device-types';
import { streamPlayer } from '../../../native/stream-player';
import { tcpSocket } from '../../../native/tcp-socket';
import { DataService } from '../../../services/data/data.service';
import { reading } from '../../../services/data/reading';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { Sending } from '../../../shared/sending/sending';
import { StepHeaderComponent } from '../../../shared/step-header/step-header.component';
import { CameraAccessComponent } from '../camera-access/camera-access.component';
import type { AddressPart } from '../camera-access/camera-access.component';

const { ONLINE, OFFLINE, BOTH } = CAMERA_CONNECTIVITY_TYPES;

/** The second step of adding a camera: which one it is, and how it is reached. */
@Component({
  selector: 'page-config-camera',
  templateUrl: './config-camera.page.html',
  styleUrl: './config-camera.page.css',
  imports: [
    CameraAccessComponent,
    FormsModule,
    IonButton,
    IonCheckbox,
    IonContent,
    IonFooter,
    IonInput,
    IonSelect,
    IonSelectOption,
    IonSpinner,
    IonToolbar,
    ReadStateComponent,
    StepHeaderComponent,
    TranslatePipe,
  ],
})
export default class ConfigCameraPage {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  readonly screen = thisScreen();

  @Input() step_no?: number;
  @Input({ required: true }) PROCESS_MODALS!: SetupSteps;

  protected readonly brands = CAMERAS;
  protected camera_brand?: CameraBrand;
  protected camera_model?: CameraModel;
  protected readonly address: AddressPart[] = Array.from({ length: 4 }, () => ({ part: null }));
  protected readonly access: CameraAccess = {
    udp_auth_username: '',
    udp_auth_password: '',
    http_offline_port: 80,
  };
  protected use_online = true;
  protected readonly online: Pick<CameraSetup, 'udp_online_port' | 'http_online_port'> = {
    http_online_port: 80,
  };
  /** Devices whose public address can stand for the home's. */
  protected readonly devices = reading<ListedDevice[]>((ok, err) =>
    this.data.getSboards(
      this.local.getCurrentHome(),
      'qevodevice,room',
      (reply) => {
        const { WIFI } = QEVO_DEVICE_CONNECTIVITY_TYPES;
        ok(listDevices(reply).filter((device) => factoryRecord(device)?.connectivity_type === WIFI));
      },
      err,
    ),
  );
  protected paired_device?: string;
  protected readonly offline_testing = new Sending();
  protected readonly online_testing = new Sending();

  protected chooseBrand(brand: CameraBrand) {
    this.camera_brand = brand;
    this.camera_model = undefined;
  }

  protected get isAtHome() {
    return this.isReached(OFFLINE);
  }

  protected get isOutside() {
    return this.isReached(ONLINE) && (this.use_online || !this.canChoose);
  }

  /** Whether the user decides if it is reached from outside. */
  protected get canChoose() {
    return this.isReached(ONLINE) && this.isAtHome;
  }

  private isReached(way: CAMERA_CONNECTIVITY_TYPES) {
    const { type, connectivity_type } = this.camera_model ?? {};
    return type === CAMERA_TYPES.URL_BASED && (connectivity_type === way || connectivity_type === BOTH);
  }

  protected get canTestAtHome() {
    return this.parts.every((part) => part !== null && part !== '') && !!this.access.udp_offline_port;
  }

  protected get canTestOutside() {
    return !!this.paired_device && !!this.online.udp_online_port;
  }

  private get parts() {
    return this.address.map(({ part }) => part);
  }

  private getIP = () => this.parts.join('.');

  protected testConnectionOffline = () =>
    this.offline_testing.run(() => this.test(this.getIP(), this.access.udp_offline_port!));

  protected testConnectionOnline() {
    const { p_ip = '' } = this.devices.value?.find(({ _id }) => _id === this.paired_device) ?? {};
    void this.online_testing.run(() => this.test(p_ip, this.online.udp_online_port!));
  }

  /** Only the player can tell: a camera may answer and still keep its stream to itself. */
  private async test(host: string, port: number): Promise<void> {
    const { udp_auth_username, udp_auth_password } = this.access;
    const { protocol } = this.camera_model!;
    try {
      await tcpSocket.probe({ host, port });
      if (!this.screen.isShown) return;
      await streamPlayer.play({
        url: makeCameraUrl(protocol, host, port, udp_auth_username, udp_auth_password),
      });
      if (this.screen.isOpen) void this.alerts.tell('common.success', 'ConfigCameraPage.connectionSuccess');
    } catch {
      if (this.screen.isOpen) void this.alerts.tell('common.opps', 'ConfigCameraPage.connFailed');
    }
  }

  protected next() {
    const { udp_offline_port, udp_auth_username, udp_auth_password } = this.access;
    const fault = cameraFault(this.parts, udp_offline_port, udp_auth_username, udp_auth_password);
    if (fault) return void this.alerts.tell({ text: fault[0] }, { text: fault[1] });
    const create_camera_payload = this.constructCreateCameraPayload();
    void this.PROCESS_MODALS.open('CreateCameraPage', { step_no: 3, create_camera_payload });
  }

  private constructCreateCameraPayload(): CameraSetup & { paired_device?: string } {
    const { type, connectivity_type, protocol, name: model, id: model_number } = this.camera_model!;
    const { brand } = this.camera_brand!;
    const { udp_auth_username, udp_auth_password, udp_offline_port, http_offline_port } = this.access;
    return {
      camera_type: type,
      connectivity_type,
      meta: { brand, model, model_number },
      protocol,
      udp_auth_username,
      udp_auth_password,
      url: this.getIP(),
      udp_offline_port,
      http_offline_port,
      ...(this.use_online
        ? { use_online: true, ...this.online, paired_device: this.paired_device }
        : { connectivity_type: OFFLINE }),
    };
  }
}

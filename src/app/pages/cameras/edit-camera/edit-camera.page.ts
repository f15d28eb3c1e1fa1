import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { thisScreen } from '../../../core/this-screen';
import type { RoomRecord } from '../../../model/home';
import { cameraFault, cameraIdOf } from '../../../model/ip-cameras';
import type { CameraRecord } from '../../../model/ip-cameras';
import { DataService } from '../../../services/data/data.service';
import { reading } from '../../../services/data/reading';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { SendsDirective, Sending } from '../../../shared/sending/sending';
import { CameraAccessComponent } from '../camera-access/camera-access.component';
import type { AddressPart } from '../camera-access/camera-access.component';

/** Changes a camera's name, its room, and how it is reached. */
@Component({
  selector: 'page-edit-camera',
  templateUrl: './edit-camera.page.html',
  imports: [
    CameraAccessComponent,
    FormsModule,
    IonButton,
    IonButtons,
    IonCheckbox,
    IonContent,
    IonFooter,
    IonHeader,
    IonInput,
    IonSelect,
    IonSelectOption,
    IonTitle,
    IonToolbar,
    ReadStateComponent,
    SendsDirective,
    TranslatePipe,
  ],
})
export class EditCameraPage implements OnInit {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  readonly screen = thisScreen();

  @Input({ required: true }) cam!: CameraRecord;

  protected readonly rooms = reading<RoomRecord[]>((ok, err) =>
    this.data.getHomesRooms(this.local.getCurrentHome()!, ({ rooms }) => ok(rooms), err),
  );
  protected readonly saving = new Sending();
  protected room_id: string | null = null;
  protected address: AddressPart[] = [];
  protected form!: Pick<
    CameraRecord,
    | 'name'
    | 'udp_offline_port'
    | 'udp_auth_username'
    | 'udp_auth_password'
    | 'http_offline_port'
    | 'udp_online_port'
    | 'http_online_port'
  >;

  ngOnInit() {
    const { name, url, room_id, udp_offline_port, udp_auth_username, udp_auth_password } = this.cam;
    const { http_offline_port, udp_online_port, http_online_port } = this.cam;
    const access = { udp_offline_port, udp_auth_username, udp_auth_password, http_offline_port };
    this.form = { name, ...access, udp_online_port, http_online_port };
    this.room_id = room_id?._id ?? null;
    if (url) this.address = url.split('.').map((part) => ({ part }));
  }

  protected save = () => this.saving.run(() => this.updateCam());

  private async updateCam(): Promise<void> {
    const { form, cam, room_id } = this;
    const parts = this.address.map(({ part }) => part);
    const fault = cameraFault(parts, form.udp_offline_port, form.udp_auth_username, form.udp_auth_password);
    if (fault) return this.alerts.showAlert(...fault);
    const url = cam.url && parts.join('.');
    const request = { camera_id: cameraIdOf(cam), ...form, room_id, url, use_online: cam.use_online };
    if ((await this.data.ask.postEditCamera(request)) === undefined) return;
    const room = this.rooms.value?.find(({ _id }) => _id === room_id) ?? (room_id ? cam.room_id : null);
    Object.assign(cam, form, { url, room_id: room });
    await this.screen.close();
  }
}

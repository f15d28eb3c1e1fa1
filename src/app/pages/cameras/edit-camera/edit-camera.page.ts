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
import { withChanges } from '../../../model/changes';
import type { RoomRecord } from '../../../model/home';
import { cameraFault, cameraIdOf } from '../../../model/ip-cameras';
import type { CameraRecord } from '../../../model/ip-cameras';
import { DataService } from '../../../services/data/data.service';
import { reading } from '../../../services/data/reading';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { SendsDirective, Sending } from '../../../shared/sending/sending';
import { CameraRecords } from '../camera-records.service';
import { CameraAccessComponent } from '../camera-access/camera-access.component';
import type { AddressPart } from '../camera-access/camera-access.component';

const fieldsOf = (camera: CameraRecord) => {
  const { name, room_id, url, udp_offline_port, udp_auth_username, udp_auth_password } = camera;
  const { http_offline_port, use_online, udp_online_port, http_online_port } = camera;
  const atHome = { url, udp_offline_port, udp_auth_username, udp_auth_password, http_offline_port };
  return { name, room_id: room_id?._id ?? null, ...atHome, use_online, udp_online_port, http_online_port };
};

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
export default class EditCameraPage implements OnInit {
  private readonly alerts = inject(AlertService);
  private readonly cameras = inject(CameraRecords);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  readonly screen = thisScreen();

  /** "Use Online" changes it at once, saved or not. */
  @Input({ required: true }) cam!: CameraRecord;
  /** What the backend was last known to have. */
  @Input({ required: true }) stored!: CameraRecord;

  protected readonly rooms = reading<RoomRecord[]>((ok, err) =>
    this.data.getHomesRooms(this.local.getCurrentHome()!, ({ rooms }) => ok(rooms), err),
  );
  protected readonly saving = new Sending();
  protected address: AddressPart[] = [];
  protected form!: ReturnType<typeof fieldsOf>;

  ngOnInit() {
    this.form = fieldsOf(this.cam);
    if (this.cam.url) this.address = this.cam.url.split('.').map((part) => ({ part }));
  }

  protected save = () => this.saving.run(() => this.updateCam());

  private async updateCam(): Promise<void> {
    const { form, cam, stored } = this;
    const parts = this.address.map(({ part }) => part);
    const fault = cameraFault(parts, form.udp_offline_port, form.udp_auth_username, form.udp_auth_password);
    if (fault) return void this.alerts.tell({ text: fault[0] }, { text: fault[1] });
    const edited = { ...form, url: cam.url && parts.join('.'), use_online: cam.use_online };
    const now = await this.cameras.read(cam);
    if (!now) return;
    const fields = withChanges(fieldsOf(now), fieldsOf(stored), edited);
    if ((await this.data.ask.postEditCamera({ camera_id: cameraIdOf(cam), ...fields })) === undefined) return;
    const room_id = [now.room_id, ...(this.rooms.value ?? [])].find((room) => room?._id === fields.room_id);
    for (const record of [cam, stored]) Object.assign(record, fields, { room_id: room_id ?? null });
    await this.screen.close();
  }
}

import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import type { SetupSteps } from '../../../core/setups.service';
import { thisScreen } from '../../../core/this-screen';
import type { HomeRecord } from '../../../model/home';
import { membersOf } from '../../../model/ip-cameras';
import type { CameraSetup, Member } from '../../../model/ip-cameras';
import { DataService } from '../../../services/data/data.service';
import { reading } from '../../../services/data/reading';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { RoomChoice } from '../../../shared/room-choice/room-choice.service';
import type { Placeable } from '../../../shared/room-choice/room-choice.service';
import { RoomFieldComponent } from '../../../shared/room-choice/room-field.component';
import { SendsDirective, Sending } from '../../../shared/sending/sending';
import { StepHeaderComponent } from '../../../shared/step-header/step-header.component';

/** The last step of adding a camera: its name, its room, and who may see it. */
@Component({
  selector: 'page-create-camera',
  templateUrl: './create-camera.page.html',
  providers: [RoomChoice],
  imports: [
    FormsModule,
    IonButton,
    IonCheckbox,
    IonContent,
    IonFooter,
    IonInput,
    IonSelect,
    IonSelectOption,
    IonToolbar,
    ReadStateComponent,
    RoomFieldComponent,
    SendsDirective,
    StepHeaderComponent,
    TranslatePipe,
  ],
})
export default class CreateCameraPage implements OnInit {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly home_id = inject(LocalService).getCurrentHome()!;
  private readonly rooms = inject(RoomChoice);
  readonly screen = thisScreen();

  @Input() step_no?: number;
  @Input({ required: true }) PROCESS_MODALS!: SetupSteps;
  /** What the step before has found out. */
  @Input() create_camera_payload: CameraSetup = {};

  protected readonly me = inject(LocalService).getUser();
  protected camera_name = '';
  protected readonly camera_room: Placeable = {};
  protected access_type: 'Everyone' | 'Selected Users' = 'Everyone';
  /** The other members of the home. */
  protected readonly users = reading<(Member & { selected: boolean })[]>((ok, err) =>
    this.data.getUserHomes((homes) => ok(this.othersIn(homes)), err),
  );
  protected readonly creating = new Sending();

  ngOnInit() {
    this.rooms.load(this.home_id, true);
  }

  private othersIn(homes: HomeRecord[]) {
    const home = homes.find(({ _id }) => _id === this.home_id);
    const others = home ? membersOf(home).filter(({ _id }) => _id !== this.me._id) : [];
    return others.map((user) => ({ ...user, selected: false }));
  }

  protected create = () => this.creating.run(() => this.createDeviceOnServer());

  private async createDeviceOnServer(): Promise<void> {
    const request = {
      name: this.camera_name,
      home_id: this.home_id,
      room_id: this.camera_room.roomId ?? null,
      accessable_users: this.getAccessibleUsers(),
      ...this.create_camera_payload,
    };
    if ((await this.data.ask.postCreateCamera(request)) === undefined) return;
    this.PROCESS_MODALS.added();
    await this.PROCESS_MODALS.leave();
    void this.alerts.tell('common.success', 'CreateCameraPage.cameraAdded');
  }

  private getAccessibleUsers() {
    const others = this.users.value!.filter(({ selected }) => selected || this.access_type === 'Everyone');
    return [this.me, ...others].map(({ _id }) => _id);
  }
}

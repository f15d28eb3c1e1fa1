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
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import type { OpenSteps } from '../../../core/navigation.service';
import { SetupExit } from '../../../core/setup-exit.service';
import { membersOf } from '../../../model/ip-cameras';
import type { CameraSetup, Member } from '../../../model/ip-cameras';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { RoomChoice } from '../../../shared/room-choice/room-choice.service';
import type { Placeable } from '../../../shared/room-choice/room-choice.service';
import { RoomFieldComponent } from '../../../shared/room-choice/room-field.component';
import { StepHeaderComponent } from '../../../shared/step-header/step-header.component';

/** The last step of adding a camera: its name, its room, and who may see it. */
@Component({
  selector: 'page-create-camera',
  templateUrl: './create-camera.page.html',
  styleUrl: './create-camera.page.css',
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
    RoomFieldComponent,
    StepHeaderComponent,
    TranslatePipe,
  ],
})
export class CreateCameraPage implements OnInit {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly home_id = inject(LocalService).getCurrentHome()!;
  private readonly rooms = inject(RoomChoice);
  private readonly translate = inject(TranslateService);
  protected readonly exit = inject(SetupExit);
  protected readonly navigation = inject(NavigationService);

  @Input() is_modal = false;
  @Input() step_no?: number;
  @Input() PROCESS_MODALS?: OpenSteps;
  /** What the step before has found out. */
  @Input() create_camera_payload: CameraSetup = {};

  protected readonly me = inject(LocalService).getUser();
  protected camera_name = '';
  protected readonly camera_room: Placeable = {};
  protected access_type: 'Everyone' | 'Selected Users' = 'Everyone';
  /** The other members of the home. */
  protected users: (Member & { selected: boolean })[] = [];

  ngOnInit() {
    this.rooms.load(this.home_id);
    this.data.getUserHomes((homes) => {
      const home = homes.find(({ _id }) => _id === this.home_id);
      const others = home ? membersOf(home).filter(({ _id }) => _id !== this.me._id) : [];
      this.users = others.map((user) => ({ ...user, selected: false }));
    });
  }

  protected createDeviceOnServer() {
    const request = {
      name: this.camera_name,
      home_id: this.home_id,
      room_id: this.camera_room.roomId ?? null,
      accessable_users: this.getAccessibleUsers(),
      ...this.create_camera_payload,
    };
    this.data.postCreateCamera(request, () => void this.finish());
  }

  private getAccessibleUsers() {
    const others = this.users.filter(({ selected }) => selected || this.access_type === 'Everyone');
    return [this.me, ...others].map(({ _id }) => _id);
  }

  private async finish() {
    if (this.PROCESS_MODALS) await this.navigation.closeSteps(this.PROCESS_MODALS, 'REFRESH');
    else await this.navigation.close(0);
    void this.alerts.showAlert(
      this.translate.instant('common.success'),
      this.translate.instant('CreateCameraPage.cameraAdded'),
    );
  }
}

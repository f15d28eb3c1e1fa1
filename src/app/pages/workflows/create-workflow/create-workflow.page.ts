import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import type { WorkflowGroupRecord } from '../../../model/automations';
import type { RoomRecord } from '../../../model/home';
import { hhmmOf } from '../../../model/time';
import { DataService } from '../../../services/data/data.service';
import { EventsService } from '../../../services/events.service';
import { LocalService } from '../../../services/local.service';
import { TimeFieldComponent } from '../../../shared/time-field.component';

/** Makes a workflow group: its room, and the hours in which it acts. Its triggers come next. */
@Component({
  selector: 'page-create-workflow',
  templateUrl: './create-workflow.page.html',
  imports: [
    FormsModule,
    IonBackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonInput,
    IonSelect,
    IonSelectOption,
    IonTitle,
    IonToolbar,
    TimeFieldComponent,
    TranslatePipe,
  ],
})
export class CreateWorkflowPage implements ViewWillEnter, ViewWillLeave {
  private readonly data = inject(DataService);
  private readonly events = inject(EventsService);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);

  private readonly state = this.navigation.state<{
    all_workflows: WorkflowGroupRecord[];
    my_sboards: unknown[];
    scenes: unknown[];
  }>();
  protected rooms: RoomRecord[] = [];
  protected name = '';
  protected room?: RoomRecord;
  protected start_time?: string;
  protected end_time?: string;
  /** The group is made: whoever comes back here goes on to where it began. */
  private self_destroy = false;

  ionViewWillEnter() {
    if (this.self_destroy) return void this.navigation.pop();
    this.data.getUserRooms((homes) => {
      const home = this.local.getCurrentHome();
      this.rooms = homes.find(({ home_id }) => home_id === home)?.rooms ?? [];
    });
  }

  ionViewWillLeave() {
    this.events.publish('updateScenes', 'workflows');
  }

  protected get isReady() {
    const { name, room, start_time, end_time } = this;
    return !!name && !!room && !!start_time && !!end_time && start_time !== end_time;
  }

  protected createGroup() {
    const { all_workflows, my_sboards = [], scenes = [] } = this.state;
    const room = this.room!;
    const group = {
      home_id: this.local.getCurrentHome(),
      name: this.name,
      starts_at: hhmmOf(this.start_time!),
      ends_at: hhmmOf(this.end_time!),
    };
    this.data.postCreateWorkflowGroup({ ...group, room_id: room._id }, ({ _id }) => {
      all_workflows?.push({ ...group, _id, room_id: room });
      this.self_destroy = true;
      const { starts_at, ends_at } = group;
      void this.navigation.push('ConfigWorkflowPage', {
        w_group: _id,
        w_room: room._id,
        all_workflows: [],
        scenes,
        my_sboards,
        starts_at,
        ends_at,
      });
    });
  }
}

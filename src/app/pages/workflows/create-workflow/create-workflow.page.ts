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
import type { ViewWillLeave } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import { hhmmOf } from '../../../model/time';
import { DataService } from '../../../services/data/data.service';
import { EventsService } from '../../../services/events.service';
import { LocalService } from '../../../services/local.service';
import { HomeAutomations } from '../../../shared/home-automations.service';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { roomsOfHome } from '../../../shared/rooms-of-home';
import { Sending, SendsDirective } from '../../../shared/sending/sending';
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
    ReadStateComponent,
    SendsDirective,
    TimeFieldComponent,
    TranslatePipe,
  ],
})
export default class CreateWorkflowPage implements ViewWillLeave {
  private readonly data = inject(DataService);
  private readonly events = inject(EventsService);
  private readonly lists = inject(HomeAutomations);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);
  private readonly screen = thisScreen();

  protected readonly rooms = roomsOfHome();
  protected name = '';
  protected chosenRoom?: string;
  protected start_time?: string;
  protected end_time?: string;
  protected readonly creating = new Sending();

  ionViewWillLeave() {
    this.events.publish('updateScenes', 'workflows');
  }

  /** As it is now: another tab may have renamed it, or deleted it. */
  private get room() {
    return this.rooms.value?.find(({ _id }) => _id === this.chosenRoom);
  }

  protected get isReady() {
    const { name, room, start_time, end_time } = this;
    return !!name && !!room && !!start_time && !!end_time && start_time !== end_time;
  }

  protected createGroup() {
    return this.creating.run(async () => {
      const room_id = this.room!;
      const fields = {
        home_id: this.local.getCurrentHome(),
        name: this.name,
        starts_at: hhmmOf(this.start_time!),
        ends_at: hhmmOf(this.end_time!),
      };
      const made = await this.data.ask.postCreateWorkflowGroup({ ...fields, room_id: room_id._id });
      if (!made) return;
      const group = { ...fields, _id: made._id, room_id };
      this.lists.all_workflows.push(group);
      if (this.screen.isShown) await this.navigation.push('ConfigWorkflowPage', { group });
      // Whoever comes back here goes on to where it began.
      await this.screen.close();
    });
  }
}

import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { chevronForward } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import { withChanges } from '../../../model/changes';
import { dayFlags, getDaysArray } from '../../../model/lists';
import { headOf, isRoutine, movedActions, replaceRecord, sceneIdField } from '../../../model/scenes';
import type { SceneOrRoutine } from '../../../model/scenes';
import { textToTime } from '../../../model/time';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { textsOf } from '../../../services/texts';
import { ToastService } from '../../../services/ui/toast.service';
import { HomeAutomations } from '../../../shared/home-automations.service';
import { Sending, SendsDirective } from '../../../shared/sending/sending';
import { TimeFieldComponent } from '../../../shared/time-field.component';
import { WeekdaysComponent } from '../../../shared/weekdays.component';

const fieldsOf = (record: SceneOrRoutine) => {
  const { scene_name: name, for: time, days } = headOf(record);
  return { name, time, days: dayFlags(days) };
};

/** Renames a scene or routine and moves a routine to another time; leads to the choice of its appliances. */
@Component({
  selector: 'page-edit-scene',
  templateUrl: './edit-scene.page.html',
  imports: [
    FormsModule,
    IonBackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonIcon,
    IonInput,
    IonTitle,
    IonToolbar,
    SendsDirective,
    TimeFieldComponent,
    TranslatePipe,
    WeekdaysComponent,
  ],
})
export default class EditScenePage {
  private readonly data = inject(DataService);
  private readonly lists = inject(HomeAutomations);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);
  private readonly screen = thisScreen();
  private readonly text = textsOf('EditScenePage');
  private readonly toasts = inject(ToastService);

  readonly given = this.navigation.given<{ record: SceneOrRoutine }>();
  private readonly record = this.given.record;
  protected readonly routine = isRoutine(this.record) ? this.record : undefined;
  protected readonly fields = fieldsOf(this.record);
  protected readonly opening = new Sending();
  protected readonly saving = new Sending();

  constructor() {
    addIcons({ 'chevron-forward': chevronForward });
  }

  /** The record as it is now, and its fields with what was changed here. */
  private async readAnew() {
    const record = await this.lists.readAnew(this.record);
    if (!record) return undefined;
    const { name, time, days } = withChanges(fieldsOf(record), fieldsOf(this.record), this.fields);
    return { record, name, time, days: getDaysArray(days) };
  }

  protected goToRoomListForEdit() {
    return this.opening.run(async () => {
      const stored = await this.readAnew();
      if (!stored || !this.screen.isShown) return;
      const { record, name, time, days } = stored;
      await this.navigation.push('RoomListPage', {
        edited: record,
        // A record without a name would be in no list any more.
        scene_name: name || fieldsOf(record).name,
        for: time,
        days: this.routine && days,
      });
    });
  }

  protected editScene() {
    return this.saving.run(async () => {
      const stored = await this.readAnew();
      if (!stored) return;
      const { record, name, days } = stored;
      const { no_of_apps, isActive, user } = record;
      const routine = isRoutine(record) ? record : undefined;
      const time = textToTime(stored.time);
      const actions = (routine ? movedActions(routine, time) : record.actions).map((action) => ({
        ...action,
        ...(action.schedule_scene_type === 'curtain' ? { type: 'curtain' as const } : {}),
        // Each action carries its routine's days.
        ...(routine ? { days } : {}),
      }));
      const body = {
        actions,
        homeId: this.local.getCurrentHome()!,
        no_of_apps,
        isActive,
        user: { name: user?.name },
        ...(routine ? { scheduleSceneName: name, ...time, days } : { sceneName: name }),
        ...sceneIdField(record),
      };
      const { postEditRoutine, postEditScene } = this.data.ask;
      if ((await (routine ? postEditRoutine(body) : postEditScene(body))) === undefined) return;
      replaceRecord(this.lists.all_scenes, record, body as SceneOrRoutine);
      void this.toasts.bottomToast_Short(this.text('sEdited'));
      await this.screen.closeTo('ScenesPage');
    });
  }
}

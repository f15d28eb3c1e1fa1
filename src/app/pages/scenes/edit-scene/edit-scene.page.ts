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
import type { ViewDidEnter } from '@ionic/angular';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { chevronForward } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { dayFlags, getDaysArray } from '../../../model/lists';
import { isRoutine, placeOf, replaceRecord, sceneIdField } from '../../../model/scenes';
import type { SceneOrRoutine } from '../../../model/scenes';
import { textToTime, timeToText } from '../../../model/time';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { ToastService } from '../../../services/ui/toast.service';
import { TimeFieldComponent } from '../../../shared/time-field.component';
import { WeekdaysComponent } from '../../../shared/weekdays.component';

/** Renames a scene or routine and moves a routine to another time; leads to the choice of its appliances. */
@Component({
  selector: 'page-edit-scene',
  templateUrl: './edit-scene.page.html',
  styleUrl: '../scene-form.css',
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
    TimeFieldComponent,
    TranslatePipe,
    WeekdaysComponent,
  ],
})
export class EditScenePage implements ViewDidEnter {
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);

  private readonly state = this.navigation.state<{ all_scenes: SceneOrRoutine[]; ind: number }>();
  private readonly all_scenes = this.state.all_scenes ?? [];
  /** The list may be loaded anew meanwhile: the record stays. */
  private readonly record = this.all_scenes[this.state.ind ?? 0] as SceneOrRoutine | undefined;
  protected readonly routine = this.record && isRoutine(this.record) ? this.record : undefined;
  protected readonly days = dayFlags(this.routine?.days);
  protected name = this.record?.scheduleSceneName || (this.record as { sceneName?: string })?.sceneName || '';
  protected time = this.routine && timeToText(this.routine);

  constructor() {
    addIcons({ 'chevron-forward': chevronForward });
  }

  ionViewDidEnter() {
    if (!this.record) void this.navigation.navigateRoot('ScenesPage');
  }

  protected goToRoomListForEdit() {
    const isEdit = placeOf(this.record!, this.all_scenes) + 1;
    // Somebody else has deleted it.
    if (!isEdit) return void this.navigation.navigateRoot('ScenesPage');
    void this.navigation.push('RoomListPage', {
      isEdit,
      scene_name: this.name,
      for: this.time ?? 'unscheduled',
      all_scenes: this.all_scenes,
      days: this.routine && getDaysArray(this.days),
      isRoutine: !!this.routine,
    });
  }

  protected editScene() {
    const { record, routine, name } = this;
    if (!record) return;
    const { no_of_apps, isActive, user } = record;
    const days = getDaysArray(this.days);
    const actions = record.actions.map((action) => ({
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
      ...(routine
        ? { scheduleSceneName: name, ...textToTime(this.time!), days, ...sceneIdField(record) }
        : { sceneName: name, ...sceneIdField(record) }),
    };
    const keep = () => {
      replaceRecord(this.all_scenes, record, body as SceneOrRoutine);
      void this.navigation.navigateRoot('ScenesPage');
      void this.toasts.bottomToast_Short(this.translate.instant('EditScenePage.sEdited'));
    };
    if (routine) this.data.postEditRoutine(body, keep);
    else this.data.postEditScene(body, keep);
  }
}

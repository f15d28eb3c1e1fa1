import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { chevronForward } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import {
  brightnessPercent,
  curtainWord,
  daysText,
  levelOf,
  placeIn,
  replaceSchedule,
  supports,
  timeOf,
} from '../../../model/schedules';
import type {
  AirConditioner,
  CookingSupport,
  Recipe,
  ScheduleKind,
  ScheduledAppliance,
  StoredSchedule,
} from '../../../model/schedules';
import { clockText } from '../../../model/time';
import { DataService } from '../../../services/data/data.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ToggleValuePipe } from '../../../shared/reading.pipes';
import { Sending, SendsDirective } from '../../../shared/sending/sending';
import { LightMarkComponent } from '../shared/light-mark.component';

const OF_WHAT: Partial<Record<ScheduleKind, string>> = {
  ir: 'the air conditioner',
  cooking: 'the cooking session',
};

/** One schedule: what it does, and when. */
@Component({
  selector: 'page-schedule-details',
  templateUrl: './schedule-details.page.html',
  styleUrl: './schedule-details.page.css',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    IonListHeader,
    IonTitle,
    IonToolbar,
    LightMarkComponent,
    SendsDirective,
    ToggleValuePipe,
    TranslatePipe,
  ],
})
export default class ScheduleDetailsPage implements OnInit {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly navigation = inject(NavigationService);
  readonly screen = thisScreen();

  /** The list that the schedule stands in; what is changed here shows there. */
  @Input({ required: true }) schedules!: StoredSchedule[];
  @Input({ required: true }) ind!: number;
  @Input({ required: true }) switch!: ScheduledAppliance;
  @Input({ required: true }) type!: ScheduleKind;
  @Input() dimming_steps?: number | null;
  @Input() timer_create?: AirConditioner | null;
  @Input() recipes?: Recipe[];
  @Input() cooking_features_support?: CookingSupport;

  protected schedule!: StoredSchedule;
  protected readonly deleting = new Sending();
  protected readonly percent = brightnessPercent;
  protected readonly daysText = daysText;
  protected readonly curtainWord = curtainWord;

  constructor() {
    addIcons({ 'chevron-forward': chevronForward });
  }

  ngOnInit() {
    this.schedule = this.schedules[this.ind];
  }

  protected get args() {
    return this.schedule.args ?? {};
  }

  protected get time() {
    const { hour, mins } = timeOf(this.schedule);
    return clockText(hour, mins);
  }

  protected get level() {
    return this.schedule.actionType === 'switchAction' && levelOf(this.args, this.dimming_steps);
  }

  /** What an appliance cooks, and for how long, when it is switched on. */
  protected get cooking() {
    const { switch_state, cooking_action } = this.args;
    if (this.type !== 'cooking' || !switch_state) return undefined;
    const has = (feature: Parameters<typeof supports>[1]) => supports(this.cooking_features_support, feature);
    return {
      hasRecipe: has('RECIPES'),
      recipe: cooking_action?.recipe?.recipe_name,
      minutes: has('TIMER') && cooking_action?.time ? cooking_action.time / 60 : undefined,
    };
  }

  protected async edit() {
    const { schedules, schedule, type, dimming_steps, recipes, cooking_features_support } = this;
    const ind = placeIn(schedules, schedule);
    if (ind < 0) return this.alerts.tell('common.sorry', 'common.deletedElsewhere');
    await this.navigation.open('EditSchedulePage', {
      schedules,
      ind,
      switch: this.switch,
      type,
      dimming_steps,
      timer_create: type === 'ir' ? this.timer_create : null,
      ...(type === 'cooking' ? { recipes, cooking_features_support } : {}),
    });
    // Another record may stand there now.
    this.schedule = schedules[placeIn(schedules, schedule)] ?? schedule;
  }

  protected openHistory() {
    void this.navigation.open('ScheduleHistoryPage', { is_routine: false, id: this.schedule._id });
  }

  protected delete() {
    return this.deleting.run(async () => {
      const message = `This deletes the schedule made for ${OF_WHAT[this.type] ?? ' the switch'}`;
      const question = {
        title: 'common.areYouSure',
        message: { text: message },
        ok: 'common.delete',
      } as const;
      if (!(await this.alerts.confirm(question))) return;
      const { schedules, schedule } = this;
      if ((await this.data.ask.postDeleteSchedule({ scheduleId: schedule._id })) === undefined) return;
      replaceSchedule(schedules, schedule);
      await this.screen.close();
    });
  }
}

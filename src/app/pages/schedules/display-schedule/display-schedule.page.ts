import { Component, Input, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFab } from '@ionic/angular/ion-fab';
import { IonFabButton } from '@ionic/angular/ion-fab-button';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { add, warningOutline } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import { curtainWord, levelOf, listedUnder, timeOf } from '../../../model/schedules';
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
import { readingOf } from '../../../services/data/reading';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { ToggleValuePipe } from '../../../shared/reading.pipes';
import { Switching } from '../../../shared/switching';
import { LightMarkComponent } from '../shared/light-mark.component';

/** The schedules of one appliance. */
@Component({
  selector: 'page-display-schedule',
  templateUrl: './display-schedule.page.html',
  styleUrl: './display-schedule.page.css',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonFab,
    IonFabButton,
    IonHeader,
    IonIcon,
    IonTitle,
    IonToggle,
    IonToolbar,
    LightMarkComponent,
    ReadStateComponent,
    ToggleValuePipe,
    TranslatePipe,
  ],
})
export default class DisplaySchedulePage {
  private readonly data = inject(DataService);
  private readonly navigation = inject(NavigationService);
  private readonly switching = inject(Switching);
  readonly screen = thisScreen();

  @Input() switch?: ScheduledAppliance;
  /** An air conditioner, in place of the switch. */
  @Input() remote?: ScheduledAppliance;
  @Input() type: ScheduleKind = 'switch';
  @Input() timer_create?: AirConditioner;
  /** What can be cooked, as far as it is known by then: it may still be on its way. */
  @Input() recipes?: () => Recipe[];
  @Input() cooking_features_support?: CookingSupport;

  /** The pages that this one opens change the list itself, so a later reading refills it. */
  private readonly list: StoredSchedule[] = [];
  protected readonly schedules = readingOf(async () => {
    const ask = () => this.data.ask.getSchedules(...listedUnder(this.type, this.appliance));
    const stored = await this.switching.read(ask);
    if (!stored) return undefined;
    this.list.splice(0, this.list.length, ...stored);
    for (const schedule of stored) this.switching.follow(schedule._id, showIn(schedule));
    return this.list;
  });
  protected readonly curtainWord = curtainWord;

  constructor() {
    addIcons({ add, 'warning-outline': warningOutline });
  }

  protected get appliance(): ScheduledAppliance {
    return this.switch ?? this.remote ?? {};
  }

  protected timeOf(schedule: StoredSchedule) {
    const { hour, mins } = timeOf(schedule);
    const [time, half] = clockText(hour, mins).split(' ');
    return { time, half };
  }

  protected levelOf = ({ args = {} }: StoredSchedule) => levelOf(args, this.appliance.dimming_steps);

  protected setActive(schedule: StoredSchedule, isActive: boolean) {
    const { _id: scheduleId } = schedule;
    const send = () => this.data.ask.postTriggerActiveSchedule({ scheduleId, isActive });
    return this.switching.turn(scheduleId, isActive, showIn(schedule), send);
  }

  protected openDetails(schedules: StoredSchedule[], ind: number) {
    const { appliance, type, timer_create, recipes, cooking_features_support } = this;
    void this.navigation.open('ScheduleDetailsPage', {
      schedules,
      ind,
      switch: appliance,
      type,
      dimming_steps: appliance.dimming_steps ?? null,
      timer_create: type === 'ir' ? timer_create : null,
      ...(type === 'cooking' ? { recipes: recipes?.(), cooking_features_support } : {}),
    });
  }

  protected async create(schedules: StoredSchedule[]) {
    const { appliance, type, timer_create, recipes, cooking_features_support } = this;
    if (type === 'ir') {
      await this.navigation.open('CreateTimerPage', { ...timer_create, timer_data: schedules });
      this.schedules.load();
    } else
      void this.navigation.open('CreateSchedulePage', {
        switch: appliance,
        current_schedules: schedules,
        type,
        ...(type === 'cooking' ? { recipes: recipes?.(), cooking_features_support } : {}),
      });
  }
}

const showIn = (schedule: StoredSchedule) => (isOn: boolean) => (schedule.isActive = isOn);

import { Component, EventEmitter, Input, Output, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonDatetime } from '@ionic/angular/ion-datetime';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonRange } from '@ionic/angular/ion-range';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { caretDown } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import { getTransition } from '../../../core/transitions';
import { DIMMING_STEPS } from '../../../model/dimmer';
import { dayFlags } from '../../../model/lists';
import { brightnessPercent, supports } from '../../../model/schedules';
import type { CookingSupport, Recipe, ScheduleDraft, ScheduledAppliance } from '../../../model/schedules';
import { transition_pages } from '../../../model/tables/common';
import { getSecondsFromTime, getTimeFromMins } from '../../../model/time';
import { temperatureOf, whiteOf } from '../../../model/warm-white';
import { ToggleValuePipe } from '../../../shared/reading.pipes';
import { SendsDirective } from '../../../shared/sending/sending';
import type { Sending } from '../../../shared/sending/sending';
import { TimeFieldComponent } from '../../../shared/time-field.component';
import { WeekdaysComponent } from '../../../shared/weekdays.component';
import { LightMarkComponent } from './light-mark.component';

const DIMMER_ACTS = ['switch', 'regulate'] as const;
const LIGHT_ACTS = ['switch', 'color', 'brightness'] as const;
const ACT_TEXTS = {
  switch: 'switchAction',
  regulate: 'regulateAction',
  color: 'colorAction',
  brightness: 'brightnessAction',
};

/** The whole screen on which a schedule is told what to do, and when. */
@Component({
  selector: 'schedule-form',
  templateUrl: './schedule-form.component.html',
  styleUrl: './schedule-form.component.css',
  imports: [
    FormsModule,
    IonButton,
    IonButtons,
    IonContent,
    IonDatetime,
    IonFooter,
    IonHeader,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    IonRange,
    IonSelect,
    IonSelectOption,
    IonTitle,
    IonToggle,
    IonToolbar,
    LightMarkComponent,
    SendsDirective,
    TimeFieldComponent,
    ToggleValuePipe,
    TranslatePipe,
    WeekdaysComponent,
  ],
})
export class ScheduleFormComponent {
  private readonly navigation = inject(NavigationService);
  protected readonly screen = thisScreen();

  @Input({ required: true }) title!: string;
  @Input({ required: true }) heading!: string;
  @Input({ required: true }) closeText!: string;
  @Input({ required: true }) saveText!: string;
  @Input({ required: true }) isReady!: boolean;
  @Input({ required: true }) saving!: Sending;
  @Output() readonly save = new EventEmitter<void>();

  @Input({ required: true }) draft!: ScheduleDraft;
  @Input() appliance: ScheduledAppliance = {};
  @Input() steps?: number | null;
  /** A stored schedule keeps what it does with a dimmer or an appliance's power. */
  @Input() isStored = false;
  /** The days that are ticked whenever the schedule is made to repeat. */
  @Input() usualDays?: number[];
  @Input() recipes?: Recipe[];
  @Input() features?: CookingSupport;
  /** Of an air conditioner. */
  @Input() temperatures: number[] = [];

  protected readonly texts = ACT_TEXTS;
  protected readonly defaultSteps = DIMMING_STEPS;
  protected readonly percent = brightnessPercent;
  protected readonly supports = supports;
  protected isTimerOpen = false;

  constructor() {
    addIcons({ 'caret-down': caretDown });
  }

  protected get acts(): readonly (keyof typeof ACT_TEXTS)[] {
    const { switch_type } = this.appliance;
    if (switch_type === 'regulator' && !this.isStored) return DIMMER_ACTS;
    return switch_type === 'color' ? LIGHT_ACTS : [];
  }

  protected get isSwitched() {
    const { act_type } = this.draft;
    return (
      !act_type || act_type === 'switch' || act_type === 'cooking' || (act_type === 'power' && !this.isStored)
    );
  }

  protected get cookingTime() {
    const { cookingTime } = this.draft;
    return cookingTime && getTimeFromMins(cookingTime / 60);
  }

  /** The picker gives a whole date. */
  protected setCookingTime(date: unknown) {
    this.draft.cookingTime = getSecondsFromTime(/T(\d\d:\d\d)/.exec(String(date))?.[1]);
  }

  protected setRepeat(isRepeat: boolean) {
    this.draft.isRepeat = isRepeat;
    if (isRepeat && this.usualDays) this.draft.days = dayFlags(this.usualDays);
  }

  protected async openColorPicker(act: 'color' | 'brightness') {
    const { draft } = this;
    const { rgb_channel, www_channel } = this.appliance.switch_attribute_struct ?? {};
    const picked = await this.navigation.open(
      'RGBPickerPage',
      {
        mode: act === 'color' && www_channel && !rgb_channel ? 'www' : act,
        presentColor: draft.color,
        presentTemp: draft.color && temperatureOf(draft.color),
        presentBrightness: draft.brightness,
        hasBrightness: false,
      },
      getTransition(transition_pages.COLOR_PICKER_PAGE),
    );
    if (!picked) return;
    if (typeof picked === 'number') draft.brightness = picked;
    // A schedule knows no colour temperature: a warm white goes out as the colour that it looks like.
    else draft.color = typeof picked === 'string' ? picked : picked.color || whiteOf(picked.temp);
  }
}

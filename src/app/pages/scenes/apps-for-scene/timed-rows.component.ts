import { Component, Input, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { addCircleOutline, removeCircleOutline } from 'ionicons/icons';
import type { ChannelAttributes } from '../../../model/device';
import { newTimedChoice } from '../../../model/scenes';
import type { TimedChoice } from '../../../model/scenes';
import { clockText, textToTime } from '../../../model/time';
import { textsOf } from '../../../services/texts';
import { AlertService } from '../../../services/ui/alert.service';
import { TimeFieldComponent } from '../../../shared/time-field.component';
import { LightChoiceComponent } from './light-choice.component';

/** When a routine turns to an item, and what it does with it then. */
@Component({
  selector: 'app-timed-rows',
  templateUrl: './timed-rows.component.html',
  styleUrl: './timed-rows.component.css',
  imports: [
    IonButton,
    IonIcon,
    IonSelect,
    IonSelectOption,
    IonToggle,
    LightChoiceComponent,
    TimeFieldComponent,
    TranslatePipe,
  ],
})
export class TimedRowsComponent {
  private readonly alerts = inject(AlertService);
  private readonly text = textsOf('AppsForScenePage');

  @Input({ required: true }) rows!: TimedChoice[];
  @Input({ required: true }) kind!: 'switch' | 'light' | 'curtain' | 'remote';
  /** When the routine starts: nothing can run before. */
  @Input({ required: true }) trigger!: string;
  /** Of a light. */
  @Input() channels?: ChannelAttributes;

  constructor() {
    addIcons({ 'add-circle-outline': addCircleOutline, 'remove-circle-outline': removeCircleOutline });
  }

  protected add() {
    this.rows.push(newTimedChoice(this.trigger, this.kind === 'remote'));
  }

  protected remove(row: TimedChoice) {
    this.rows.splice(this.rows.indexOf(row), 1);
  }

  protected checkTime(row: TimedChoice, time: string) {
    row.time = time >= this.trigger ? time : this.trigger;
    if (time >= this.trigger) return;
    const { hour, mins } = textToTime(this.trigger);
    // Hours after noon have no leading zero.
    const text = this.text('errorText') + clockText(hour, mins, hour <= 12);
    void this.alerts.tell('AppsForScenePage.wrongTime', { text });
  }
}

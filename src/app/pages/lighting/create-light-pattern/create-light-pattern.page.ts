import { Component, Input, ViewChild, inject } from '@angular/core';
import type { ElementRef } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonRange } from '@ionic/angular/ion-range';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { add } from 'ionicons/icons';
import { thisScreen } from '../../../core/this-screen';
import { Sending } from '../../../shared/sending/sending';
import { storedPatterns } from '../../../model/light-patterns';
import type { LightPattern, PatternStep } from '../../../model/light-patterns';
import { DataService } from '../../../services/data/data.service';
import { AlertService } from '../../../services/ui/alert.service';
import { textsOf } from '../../../services/texts';
import { ColorWheelComponent } from '../shared/color-wheel.component';
import { PatternPreviewComponent } from '../shared/pattern-preview.component';

const NEW_STEP = { color: '#FFFFFF', duration: 1000 } as const;
/** Of the timeline, in centimetres. */
const SECOND = 1.9;

/** Puts a pattern together from colours, each with its time, and stores it with the light's others. */
@Component({
  selector: 'page-create-light-pattern',
  templateUrl: './create-light-pattern.page.html',
  styleUrl: './create-light-pattern.page.css',
  imports: [
    ColorWheelComponent,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonRange,
    IonTitle,
    IonToolbar,
    PatternPreviewComponent,
    TranslatePipe,
  ],
})
export default class CreateLightPatternPage {
  private readonly alerts = inject(AlertService);
  private readonly backend = inject(DataService);
  readonly screen = thisScreen();
  private readonly saving = new Sending();
  private readonly text = textsOf('CreateLightPatternPage');

  /** The opener's own list: it takes the new pattern. */
  @Input() all_patterns: LightPattern[] = [];
  @Input() switch_id = '';
  /** Brings the list up to what other phones have stored; false when that isn't known. */
  @Input({ required: true }) readStored!: () => Promise<boolean>;

  @ViewChild('timeline') private readonly timeline?: ElementRef<HTMLElement>;
  @ViewChild('pin') private readonly pin?: ElementRef<HTMLElement>;
  protected readonly rulerRules = Array.from({ length: 30 }, (_, at) => at + 1);
  protected selectedColors: PatternStep[] = [];
  protected pattern_playing = false;
  /** The form is open: there is nothing to show yet. */
  protected add_color = true;
  /** The step that the form changes; none while it makes a new one. */
  protected edited?: PatternStep;
  protected new_color: string = NEW_STEP.color;
  protected new_color_duration: number = NEW_STEP.duration;

  constructor() {
    addIcons({ add });
  }

  protected widthOf = ({ duration }: PatternStep) => (duration / 1000) * SECOND;

  protected addColor() {
    this.openForm();
  }

  protected async editDeleteColor(step: PatternStep) {
    const wish = await this.alerts.choose(
      [
        { text: 'common.edit', value: 'edit' },
        { text: 'common.delete', value: 'delete' },
      ],
      'CreateLightPatternPage.editDelete',
    );
    if (wish === 'edit') {
      this.openForm(step);
      this.new_color = step.color;
      this.new_color_duration = step.duration;
    }
    if (wish === 'delete') this.change(this.selectedColors.filter((each) => each !== step));
  }

  protected pushColor() {
    const { edited, new_color: color, new_color_duration: duration } = this;
    const step = { color, duration };
    this.change(
      edited
        ? this.selectedColors.map((each) => (each === edited ? step : each))
        : [...this.selectedColors, step],
    );
    this.closeForm();
    this.new_color = NEW_STEP.color;
    this.new_color_duration = NEW_STEP.duration;
  }

  protected closeForm() {
    this.add_color = false;
    this.edited = undefined;
  }

  protected playPausePattern() {
    this.pattern_playing = !this.pattern_playing && this.selectedColors.length > 0;
  }

  /** Moves the pin, and the timeline with it, past the templates: a frame is no change of the screen's state. */
  protected readonly follow = (part: number) => {
    const [timeline, pin] = [this.timeline?.nativeElement, this.pin?.nativeElement];
    if (!timeline || !pin) return;
    const length = this.selectedColors.reduce((sum, step) => sum + this.widthOf(step), 0);
    pin.style.left = `${length * part}cm`;
    timeline.scrollLeft = pin.offsetLeft - timeline.clientWidth / 2;
  };

  protected async savePattern() {
    const answer = await this.alerts.ask({
      title: 'CreateLightPatternPage.patternName',
      message: 'CreateLightPatternPage.patternNameDesc',
      fields: [{ name: 'pattern_name', placeholder: this.text('patternName2') }],
      ok: 'common.save',
    });
    if (answer)
      await this.store({ name: answer['pattern_name'], pattern: this.selectedColors, preset: false });
  }

  private store(pattern: LightPattern) {
    return this.saving.run(async () => {
      if (!(await this.readStored())) return;
      const patterns = storedPatterns([...this.all_patterns, pattern]);
      const reply = await this.backend.ask.postSaveLightPatterns({ id: this.switch_id, patterns });
      if (reply === undefined) return;
      this.all_patterns.push(pattern);
      await this.screen.close();
    });
  }

  private openForm(step?: PatternStep) {
    this.pattern_playing = false;
    this.add_color = true;
    this.edited = step;
  }

  private change(steps: PatternStep[]) {
    this.selectedColors = steps;
    this.pattern_playing &&= steps.length > 0;
  }
}

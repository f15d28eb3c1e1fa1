import { Component, EventEmitter, Input, Output } from '@angular/core';
import { IonRange } from '@ionic/angular/ion-range';
import { TranslatePipe } from '@ngx-translate/core';

/** Sets a brightness: one choice each time the finger lifts. The sun turns with it. */
@Component({
  selector: 'brightness-slider',
  template: `
    <ion-range
      [attr.aria-label]="'ColorPickerPage.brightness' | translate"
      [min]="min"
      [max]="max"
      [step]="step"
      [value]="level"
      (ionInput)="moved.emit((held = value($event.detail.value)))"
      (ionChange)="choose(value($event.detail.value))"
    >
      <img slot="start" src="assets/img/sun.png" alt="" [style.rotate.deg]="2.5 * (held ?? level)" />
    </ion-range>
  `,
  styles: `
    ion-range {
      --bar-height: 8px;
      --bar-border-radius: 4px;
      --bar-background: var(--line);
      --knob-size: 28px;

      min-height: 56px;
      padding: 0 16px 0 0;
    }

    img {
      width: 32px;
      height: 32px;
      margin-inline-end: 16px;
    }
  `,
  imports: [IonRange, TranslatePipe],
})
export class BrightnessSliderComponent {
  @Input({ required: true }) level = 0;
  @Input() min = 0;
  @Input() max = 100;
  @Input() step = 1;
  @Output() readonly moved = new EventEmitter<number>();
  @Output() readonly chosen = new EventEmitter<number>();

  protected held?: number;
  protected value = Number;

  protected choose(level: number) {
    this.held = undefined;
    this.chosen.emit(level);
  }
}

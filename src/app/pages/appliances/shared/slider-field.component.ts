import { Component, EventEmitter, Input, Output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonRange } from '@ionic/angular/ion-range';
import { addIcons } from 'ionicons';
import { thermometerOutline, timeOutline } from 'ionicons/icons';

/** A slider under its name and its value. */
@Component({
  selector: 'app-slider-field',
  template: `
    <div>
      <span>{{ label }}</span>
      <strong>{{ shown ?? value + ' C' }}</strong>
    </div>
    <ion-range
      [attr.aria-label]="label"
      [min]="min"
      [max]="max"
      [step]="step"
      [snaps]="step >= 1"
      [ticks]="false"
      [pin]="shown === undefined"
      [value]="value"
      (ionInput)="valueChange.emit($any($event).detail.value)"
    >
      <ion-icon slot="start" [name]="icon" aria-hidden="true" />
    </ion-range>
  `,
  styles: `
    :host {
      display: block;
    }

    div {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: var(--gap-large);
      min-height: 44px;
      margin-top: 6px;
    }

    span {
      color: var(--text-soft);
    }

    strong {
      font-variant-numeric: tabular-nums;
      white-space: nowrap;
    }

    ion-range {
      --bar-height: 6px;
      --bar-border-radius: 3px;
      --bar-background: var(--line);
      --knob-size: 24px;
      --pin-background: var(--accent);
      --pin-color: var(--on-accent);
      min-height: 44px;
      padding: 0;
      padding-inline-end: 12px;
    }

    ion-icon {
      margin-inline-end: 16px;
      color: var(--text-soft);
      font-size: 21px;
    }
  `,
  imports: [IonIcon, IonRange],
})
export class SliderFieldComponent {
  @Input({ required: true }) label!: string;
  /** The value in words; without it it is in degrees. */
  @Input() shown?: string;
  @Input() icon = 'thermometer-outline';
  @Input() min = 0;
  @Input({ required: true }) max!: number;
  @Input() step = 5;
  @Input({ required: true }) value?: number;
  @Output() readonly valueChange = new EventEmitter<number>();

  constructor() {
    addIcons({ 'thermometer-outline': thermometerOutline, 'time-outline': timeOutline });
  }
}

import { Component, EventEmitter, Input, Output } from '@angular/core';
import { getTimeFromMins } from '../../../model/time';
import { TimerSheetComponent } from './timer-sheet.component';

/** Hours and minutes, as 01:30. A tap opens the wheels to set them by. */
@Component({
  selector: 'app-duration-field',
  template: `
    <button type="button" [attr.aria-label]="label + ': ' + shown" (click)="isOpen = true">
      {{ shown }}
    </button>
    <timer-sheet
      [heading]="label"
      [timer]="{ min_timer: min, max_timer: max }"
      [start]="seconds === undefined ? min : shown"
      [(isOpen)]="isOpen"
      (chosen)="secondsChange.emit($event * 60)"
    />
  `,
  styles: `
    button {
      min-width: 88px;
      min-height: 44px;
      border: 0;
      border-radius: var(--radius-small);
      background: var(--line);
      color: var(--text);
      font: inherit;
      font-variant-numeric: tabular-nums;
      font-weight: 600;
    }
  `,
  imports: [TimerSheetComponent],
})
export class DurationFieldComponent {
  @Input({ required: true }) label!: string;
  /** As 00:01. */
  @Input() min = '00:00';
  @Input({ required: true }) max!: string;
  @Input() seconds?: number;
  @Output() readonly secondsChange = new EventEmitter<number>();

  protected isOpen = false;

  protected get shown() {
    return this.seconds === undefined ? 'HH:MM' : getTimeFromMins(this.seconds / 60);
  }
}

import { Component, EventEmitter, Input, Output } from '@angular/core';
import { textToTime, clockText } from '../model/time';

/** Phones open their picker by themselves; a browser does so only from its own small button. */
export function openPicker(input: HTMLInputElement) {
  try {
    input.showPicker();
  } catch {
    // It can still be typed.
  }
}

/**
 * A time of day: shows 07:05 PM and speaks of 19:05. The phone's own time picker lies invisibly over the text.
 */
@Component({
  selector: 'app-time-field',
  template: `
    <span [class.chosen]="time">{{ shown }}</span>
    <input
      #input
      type="time"
      [attr.aria-label]="label"
      [value]="time ?? ''"
      (click)="open(input)"
      (change)="choose(input)"
    />
  `,
  styleUrl: './time-field.component.css',
})
export class TimeFieldComponent {
  @Input({ required: true }) label!: string;
  /** As 19:05. */
  @Input() time?: string;
  @Output() readonly timeChange = new EventEmitter<string>();

  protected readonly open = openPicker;

  protected get shown() {
    if (!this.time) return 'Select';
    const { hour, mins } = textToTime(this.time);
    return clockText(hour, mins, true);
  }

  protected choose(input: HTMLInputElement) {
    if (input.value) this.timeChange.emit(input.value);
    // The listener may have refused the time, and an emptied field keeps it.
    setTimeout(() => (input.value = this.time ?? ''));
  }
}

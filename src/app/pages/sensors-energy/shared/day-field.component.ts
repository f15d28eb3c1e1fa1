import { Component, EventEmitter, Input, Output } from '@angular/core';
import { openPicker } from '../../../shared/time-field.component';

/** A day: shows 24-12-2026 and speaks of 2026-12-24. The phone's own date picker lies invisibly over the text. */
@Component({
  selector: 'day-field',
  template: `
    <span class="chosen">{{ shown }}</span>
    <input
      #input
      type="date"
      aria-label="Date"
      required
      [min]="min"
      [max]="max"
      [value]="day"
      (click)="open(input)"
      (change)="choose(input)"
    />
  `,
  styleUrl: '../../../shared/time-field.component.css',
})
export class DayFieldComponent {
  @Input({ required: true }) day!: string;
  @Input() min = '';
  @Input() max = '';
  @Output() readonly dayChange = new EventEmitter<string>();

  protected readonly open = openPicker;

  protected get shown() {
    return this.day.split('-').reverse().join('-');
  }

  protected choose(input: HTMLInputElement) {
    if (input.validity.valid && input.value !== this.day) this.dayChange.emit(input.value);
    else input.value = this.day;
  }
}

import { Component, EventEmitter, Input, Output } from '@angular/core';
import { openPicker } from '../../../shared/time-field.component';

/** A date: shows 23/12/2026 and speaks of 2026-12-23. The phone's own picker lies invisibly over the text. */
@Component({
  selector: 'app-date-field',
  template: `
    <span [class.chosen]="date">{{ date ? date.split('-').reverse().join('/') : 'Select' }}</span>
    <input
      #input
      type="date"
      [attr.aria-label]="label"
      [value]="date ?? ''"
      (click)="open(input)"
      (change)="dateChange.emit(input.value)"
    />
  `,
  styleUrl: '../../../shared/time-field.component.css',
})
export class DateFieldComponent {
  @Input({ required: true }) label!: string;
  @Input() date?: string;
  @Output() readonly dateChange = new EventEmitter<string>();

  protected readonly open = openPicker;
}

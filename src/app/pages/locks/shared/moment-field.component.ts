import { DatePipe } from '@angular/common';
import { Component, EventEmitter, Input, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { openPicker } from '../../../shared/time-field.component';

/** A day and a time of day. The phone's own picker lies invisibly over the text. */
@Component({
  selector: 'moment-field',
  template: `
    <span [class.chosen]="moment">
      {{ moment ? (moment | date: 'MMM dd, y HH:mm') : ('common.select' | translate) }}
    </span>
    <input
      #input
      type="datetime-local"
      [attr.aria-label]="label"
      [attr.max]="lastDay && lastDay + 'T23:59'"
      [value]="moment"
      (click)="open(input)"
      (change)="momentChange.emit(input.value)"
    />
  `,
  styleUrl: '../../../shared/time-field.component.css',
  imports: [DatePipe, TranslatePipe],
})
export class MomentFieldComponent {
  @Input({ required: true }) label!: string;
  /** As 2026-12-23T19:05, local; empty when there is none. */
  @Input({ required: true }) moment!: string;
  @Input() lastDay?: string;
  @Output() readonly momentChange = new EventEmitter<string>();

  protected readonly open = openPicker;
}

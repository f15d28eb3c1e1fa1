import { Component, Input, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';

/** The week from Monday on, with the number that records give each day. */
const WEEK = [
  { day: 1, label: 'M' },
  { day: 2, label: 'T' },
  { day: 3, label: 'W' },
  { day: 4, label: 'Th' },
  { day: 5, label: 'F' },
  { day: 6, label: 'Sa' },
  { day: 0, label: 'Su' },
];
const A_SUNDAY = Date.UTC(2024, 0, 7);
const DAY = 86_400_000;

/** The days on which something repeats, as seven round boxes over flags by weekday number, 0 for Sunday. */
@Component({
  selector: 'app-weekdays',
  template: `
    @for (each of week; track each.day) {
      <button
        type="button"
        role="checkbox"
        [attr.aria-checked]="!!flags[each.day]"
        [attr.aria-label]="each.name"
        [disabled]="readonly"
        (click)="flags[each.day] = !flags[each.day]"
      >
        {{ each.label }}
      </button>
    }
  `,
  styleUrl: './weekdays.component.css',
})
export class WeekdaysComponent {
  @Input({ required: true }) flags!: boolean[];
  @Input() readonly = false;

  private readonly names = new Intl.DateTimeFormat(inject(TranslateService).getCurrentLang() ?? 'en', {
    weekday: 'long',
    timeZone: 'UTC',
  });
  protected readonly week = WEEK.map((each) => ({
    ...each,
    name: this.names.format(A_SUNDAY + each.day * DAY),
  }));
}

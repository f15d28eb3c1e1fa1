import { Pipe, inject } from '@angular/core';
import type { PipeTransform } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';

/** Minutes as a text such as "01h 30 mins". */
@Pipe({ name: 'timeSpan' })
export class TimeSpanPipe implements PipeTransform {
  private readonly translate = inject(TranslateService);

  transform(span: number): string {
    // The last minute is shown until the time is up.
    if (span === 1) return this.translate.instant('FanPage.lessThanAMinute');
    const [hours, minutes] = [Math.floor(span / 60), span % 60].map((value) =>
      String(value).padStart(2, '0'),
    );
    return this.translate.instant(span < 60 ? 'FanPage.minutes' : 'FanPage.hoursAndMinutes', {
      hours,
      minutes,
    });
  }
}

import { Component, Input } from '@angular/core';
import type { OnChanges, OnDestroy } from '@angular/core';
import { timeText } from '../../../model/cooking';
import type { CountdownConfig } from '../../../model/cooking';

/** Counts down to zero, a second at a time. A new configuration starts it again. */
@Component({
  selector: 'app-countdown',
  template: `<span role="timer">{{ shown }}</span>`,
  styles: `
    :host {
      font-variant-numeric: tabular-nums;
    }
  `,
})
export class CountdownComponent implements OnChanges, OnDestroy {
  @Input({ required: true }) config?: CountdownConfig;
  /** What is shown while nothing counts down, in seconds. */
  @Input() still?: number;

  protected shown = '';
  private timer?: ReturnType<typeof setInterval>;

  ngOnChanges() {
    clearInterval(this.timer);
    if (!this.config) {
      this.shown = this.still ? timeText(this.still) : '--:--:--';
      return;
    }
    // Goes by the clock: a phone that sleeps halts the timers.
    const end = Date.now() + this.config.leftTime * 1000;
    const show = () => {
      const left = Math.max(0, Math.round((end - Date.now()) / 1000));
      this.shown = timeText(left);
      if (!left) clearInterval(this.timer);
    };
    this.timer = setInterval(show, 1000);
    show();
  }

  ngOnDestroy() {
    clearInterval(this.timer);
  }
}

import { Component, Input } from '@angular/core';
import type { OnChanges, OnDestroy } from '@angular/core';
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

  protected shown = '';
  private timer?: ReturnType<typeof setInterval>;

  ngOnChanges() {
    clearInterval(this.timer);
    if (!this.config) {
      this.shown = '--:--:--';
      return;
    }
    // Goes by the clock: a phone that sleeps halts the timers.
    const end = Date.now() + this.config.leftTime * 1000;
    const show = () => {
      const left = Math.max(0, Math.round((end - Date.now()) / 1000));
      const parts = [Math.floor(left / 3600), Math.floor((left % 3600) / 60), left % 60];
      this.shown = parts.map((part) => String(part).padStart(2, '0')).join(':');
      if (!left) clearInterval(this.timer);
    };
    this.timer = setInterval(show, 1000);
    show();
  }

  ngOnDestroy() {
    clearInterval(this.timer);
  }
}

import { SESSION_MODES, warmCountdown } from '../../../model/cooking';
import type { CookingPageResult, CookingSessionStatus, CountdownConfig } from '../../../model/cooking';

/** What is left of the time for which a cooker keeps warm. Each report that the cooker makes sets it right. */
export class WarmCountdown {
  config?: CountdownConfig;
  /** What the cooker named last, in seconds: before some of it is over, nothing counts down. */
  left?: number;
  private timer_time?: number;

  /** Whether the session has got so far, and ends by itself. */
  isShown = ({ m, dt }: CookingSessionStatus) => m === SESSION_MODES.WARM && dt !== true;

  /** Hears the reports of a session whose step takes `length()` seconds. */
  follow =
    (length: () => number | undefined) =>
    (report: CookingSessionStatus, isReplay: boolean): void => {
      this.left = report.time;
      const config = isReplay ? undefined : warmCountdown(report, length());
      if (!config) return;
      this.config = config;
      this.timer_time = Date.now();
    };

  clear() {
    this.config = this.left = this.timer_time = undefined;
  }

  get result(): Omit<CookingPageResult, 'time'> {
    const { config: countdownConfig, timer_time } = this;
    return { timer: !!countdownConfig, countdownConfig, timer_time };
  }
}

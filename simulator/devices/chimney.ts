import { Device } from './device';
import type { Report } from './device';

/** Its board speaks of all its channels at once, and of its power. */
export default class Chimney extends Device {
  static readonly models = ['CHIMNEY'];

  override regulate(no: number, value: number) {
    const relays = [...Array<null>(no - 1).fill(null), value ? 1 : 0];
    return this.become({ relays, dimmers: [value] });
  }

  override report(message: Report = this.state, isForced = false) {
    const { relays, dimmers, ...rest } = message;
    if (!relays && !dimmers) return super.report(message, isForced);
    const power = this.state.relays?.includes(1) ? 1 : 0;
    super.report(
      { ...rest, switch: { relays: this.state.relays, dimmers: this.state.dimmers, power } },
      isForced,
    );
  }
}

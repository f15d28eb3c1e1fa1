import type { DeviceData } from './device';
import { GSM_DEVICE_HEALTH } from './tables/appliances';

/** What the controller of a motor says of itself besides its outputs. */
export class MotorState {
  /** In watts. */
  live_power = 0;
  /** A code of `GSM_DEVICE_HEALTH`. */
  device_health?: number;
  strength = 0;
  /** Whether there is power on its line; unknown until it tells. */
  acPresence?: boolean;

  hear({ power, other = {} }: DeviceData) {
    const watts = (power as { power?: unknown } | undefined)?.power ?? power;
    if (watts !== undefined) this.live_power = Number(watts) || 0;
    const { HS, NW, AP } = other;
    if (GSM_DEVICE_HEALTH[Number(HS)]) this.device_health = Number(HS);
    this.strength = Number(NW) || this.strength;
    if (AP !== undefined) this.acPresence = !!Number(AP);
  }
}

/** From which strength on each bar of the signal is lit. */
const BARS = [0, 7.5, 15, 22.5];

export const signalBars = (strength: number) =>
  BARS.map((limit) => (limit ? strength >= limit : strength > 0));

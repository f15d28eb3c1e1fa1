import { toDimmVal } from './dimmer';
import type { SwitchReport } from './device';
import type { SwitchChannel } from './switch-channel';
import { DEVICE_FEATURES } from './tables/appliances';

/** A chimney's fan turns at three speeds. */
export const FAN_STEPS = 3;
export const FAN_LEVELS = ['off', 'low', 'mid', 'high'].map((text, level) => ({
  text: `ChimneyPage.${text}`,
  level,
  value: Math.trunc(toDimmVal(level, FAN_STEPS)),
}));

export type Risk = 'noRisk' | 'low' | 'mid' | 'high';

export function gasRisk(reading: number): Risk | undefined {
  if (Number.isNaN(reading)) return undefined;
  return reading > 400 ? 'high' : reading > 200 ? 'mid' : reading > 130 ? 'low' : 'noRisk';
}

export function smokeRisk(reading: number): Risk | undefined {
  if (Number.isNaN(reading)) return undefined;
  return reading > 240 ? 'high' : reading > 160 ? 'mid' : reading >= 110 ? 'low' : 'noRisk';
}

export const does = (channel: SwitchChannel, feature: keyof typeof DEVICE_FEATURES) =>
  channel.feature?.[0]?.id === DEVICE_FEATURES[feature].id;

/** Applies a report to the channels, which it names by their place in the list. Gives the value of the fan's speed. */
export function takeReport(
  channels: SwitchChannel[],
  { relays = [], dimmers, power }: SwitchReport,
  speed: number,
): number {
  for (const [at, channel] of channels.entries()) {
    const isFan = does(channel, 'CHIMNEY_FAN');
    channel.current_status = power === 0 ? 0 : (relays[at] ?? undefined);
    // Other screens set it as any dimmer, with a fraction.
    if (isFan) speed = Math.trunc(dimmers?.[0] ?? speed);
    if (power === 0 || (isFan && !channel.current_status)) speed = 0;
  }
  return speed;
}

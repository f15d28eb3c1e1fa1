import type { CustomCommand } from './custom-commands';
import { DIMMING_STEPS } from './dimmer';
import type { SwitchChannel } from './switch-channel';
import { DEVICE_FEATURES } from './tables/appliances';
import { getSecondsFromTime } from './time';

export interface FanMode {
  value: number;
  label: string;
  mode_desc?: string;
  /** The mode is shown in place of the speed. */
  show_current_mode?: boolean;
  /** The fan is set by its turns a minute in place of its steps. */
  show_rpm_slider?: boolean;
  disable_fan_slider?: boolean;
  /** What else choosing the mode starts. */
  extra_trigger?: { name: string; temp?: number | string; mode?: string };
}

/** What a timer can be set to. */
export interface Timer {
  min_timer?: string;
  max_timer?: string;
  divide_by_factor?: number;
}

export interface FanCommand extends CustomCommand, Timer {
  values?: FanMode[];
  show_remaining_time?: boolean;
  min_rpm?: number;
  max_rpm?: number;
}

const does = (feature: { id: number }) => (channel: SwitchChannel) => channel.feature?.[0]?.id === feature.id;
export const isMotor = does(DEVICE_FEATURES.FAN_FAN);
export const isFanLight = does(DEVICE_FEATURES.FAN_LIGHT);

// A fan's motor counts in whole numbers, unlike a dimmer: one step of three is 33, and 66 is two of them.

export const speedValue = (step: number, steps = DIMMING_STEPS) =>
  step === steps ? 99 : Math.trunc((step * 100) / steps);

export function speedStep(value: number, steps = DIMMING_STEPS): number {
  if (value === 99) return steps;
  return value < 100 / steps ? 1 : Math.trunc(value / Math.trunc(100 / steps));
}

/** The minutes of an hour that a fan's timer can be set to. */
export const timerMinutes = ({ divide_by_factor }: Timer) =>
  Array.from({ length: 60 }, (_, minute) => minute).filter(
    (minute) => minute % (divide_by_factor || 1) === 0,
  );

/** The minutes since midnight of a date such as 2026-01-31T01:30:00. */
export const minutesOf = (date: string) => getSecondsFromTime(date.split('T')[1]?.slice(0, 5)) / 60;

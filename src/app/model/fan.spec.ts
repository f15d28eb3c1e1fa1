/*
 * Checks that a fan's speed survives the trip from step to value and back, and that a timer's
 * factor and chosen time yield minutes.
 */
import { minutesOf, speedStep, speedValue, timerMinutes } from './fan';
import type { FanCommand } from './fan';

it.each([
  [3, [33, 66, 99]],
  [4, [25, 50, 75, 99]],
  [5, [20, 40, 60, 80, 99]],
  [6, [16, 33, 50, 66, 83, 99]],
])('a fan of %i steps understands its own speeds', (steps, values) => {
  const all = values.map((_, at) => at + 1);
  expect(all.map((step) => speedValue(step, steps))).toEqual(values);
  expect(values.map((value) => speedStep(value, steps))).toEqual(all);
  expect(speedStep(0, steps)).toBe(1);
});

it.each([
  [15, '2001-01-01T01:30:00', [0, 15, 30, 45], 90],
  [30, '2001-01-01T00:30:00+05:30', [0, 30], 30],
])('a timer in units of %i minutes', (divide_by_factor, chosen, offered, minutes) => {
  expect(timerMinutes({ divide_by_factor } as FanCommand)).toEqual(offered);
  // The +05:30 offset changes nothing: just the five characters after the T are read, so 00:30
  // gives 30.
  expect(minutesOf(chosen)).toBe(minutes);
});

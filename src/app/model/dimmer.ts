/** Dimmer levels run from 1 to the channel's number of steps; devices speak of 0 to 99. */
export const DIMMING_STEPS = 5;

export function toDimmVal(level: number, steps = DIMMING_STEPS): number {
  return level === steps ? 99 : (level * 100) / steps;
}

export function fromDimmVal(value: number, steps = DIMMING_STEPS): number {
  if (value === 99) return steps;
  // The hair's breadth takes back what 100 / steps lost: 5 of 6 levels is 83.33..., not level 4.
  return Math.max(1, Math.floor((value * steps) / 100 + 1e-9));
}

/** The level at a point of a bar, given as a part of its length: each level has its stretch of it. */
export const levelAt = (part: number, steps = DIMMING_STEPS) =>
  Math.min(steps, Math.max(1, Math.ceil(part * steps)));

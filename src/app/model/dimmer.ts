/** Dimmer levels run from 1 to the channel's number of steps; devices speak of 0 to 99. */
export const DIMMING_STEPS = 5;

export function toDimmVal(level: number, steps = DIMMING_STEPS): number {
  return level === steps ? 99 : (level * 100) / steps;
}

export function fromDimmVal(value: number, steps = DIMMING_STEPS): number {
  if (value === 99) return steps;
  // Some devices leave the fraction out: two of three levels is 66.66..., and they say 66.
  return Math.max(1, Math.floor(((value + 0.99) * steps) / 100));
}

/** The level at a point of a bar, given as a part of its length: each level has its stretch of it. */
export const levelAt = (part: number, steps = DIMMING_STEPS) =>
  Math.min(steps, Math.max(1, Math.ceil(part * steps)));

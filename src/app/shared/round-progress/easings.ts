/** Each gives the value at `elapsed` of `duration` ms on the way from `start` to `start` + `change`. */
export type Easing = (elapsed: number, start: number, change: number, duration: number) => number;

const eased =
  (shape: (part: number) => number): Easing =>
  (elapsed, start, change, duration) =>
    start + change * (duration ? shape(elapsed / duration) : 1);

export const EASINGS = {
  linear: eased((part) => part),
  easeOutCubic: eased((part) => 1 - (1 - part) ** 3),
  easeInOutCubic: eased((part) => (part < 0.5 ? 4 * part ** 3 : 1 - (2 - 2 * part) ** 3 / 2)),
};

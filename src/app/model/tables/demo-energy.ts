import type { EnergyPoint } from '../energy';

/** The values in the order of the hours or days; the series itself comes newest first, as the backend sends it. */
const series = (first: number, values: number[]): readonly EnergyPoint[] =>
  values.map((avg_energy, at) => ({ _id: first + at, avg_energy })).reverse();

/** What the demo account used today, by hour. */
export const today_energy = series(
  0,
  [
    513669, 434020, 437556, 441374, 390009, 387609, 380103, 393338, 391950, 91076, 191870, 553597, 657939,
    519907, 845116, 1048009, 383699, 2816905, 1758584,
  ],
);

/** What it used this month, by day. */
export const month_energy = series(
  1,
  [
    56156422, 93880810, 74207737, 48221183, 45389244, 46982904, 23522311, 76518630, 49725687, 15643781,
    51706448, 97389349, 50570962, 54546680, 59737331, 57943717, 57786515, 63112471, 54213944, 59975310,
    65961963, 64657646, 36776596, 147552441, 61580421, 66964416, 36906323, 30279290, 11699715, 36907843,
    12684037,
  ],
);

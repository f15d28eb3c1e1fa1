import { sorter } from './lists';

/** What was used in an hour of the day or on a day of the month. */
export interface EnergyPoint {
  /** The hour, or the day from 1. */
  _id: number;
  /** In watt-seconds. */
  avg_energy: number;
}

/** A kilowatt-hour, as users know it from their bills, in watt-seconds. */
const UNIT = 3_600_000;

export const energyUnits = (wattSeconds: number) => Math.round((100 * wattSeconds) / UNIT) / 100;

/** What was used on a day, hour by hour, in units. */
export interface DayEnergy {
  labels: string[];
  values: number[];
  /** Absent when nothing was used. */
  total?: number;
}

export function dayEnergy(points: readonly EnergyPoint[]): DayEnergy | undefined {
  if (!points.length) return undefined;
  const hours = sorter([...points], '_id');
  return {
    labels: hours.map(({ _id }) => `${_id % 12 || 12}${_id < 12 ? 'AM' : 'PM'}`),
    values: hours.map(({ avg_energy }) => energyUnits(avg_energy)),
    total: energyUnits(hours.reduce((sum, { avg_energy }) => sum + avg_energy, 0)) || undefined,
  };
}

/** What hangs on a switch: the backend estimates its energy from it. */
export interface SwitchEnergyDetails {
  /** In watts. */
  wattage?: number | null;
  brand?: string;
  model?: string;
  year_of_manufacturing?: number | null;
  energy_rating?: number | null;
  type_of_load?: string;
}

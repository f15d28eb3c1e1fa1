import { energyUnits } from './energy';
import type { EnergyPoint } from './energy';
import { sorter } from './lists';

export interface DayRow {
  date: number;
  /** "st", "nd", "rd" or "th". */
  sup_txt: string;
  /** In units; absent for a day without use. */
  energy_kwh?: number;
}

/** What was used in a month, in units. */
export interface MonthEnergy {
  /** The days, and what each of them took. */
  labels: number[];
  values: number[];
  /** The newest first. */
  day_wise: DayRow[];
  total_day_wise: number;
  /** What an average Sunday, Monday, ... took, of those with any use. */
  trends: (number | null)[];
}

const wattHours = ({ avg_energy }: EnergyPoint) => (avg_energy || 0) / 3600;
const toThousandths = (wattHours: number) => Math.round(wattHours) / 1000;

/** Reads the answer for the month that begins at `first`. Days that are yet to come are left out. */
export function monthEnergy(points: readonly EnergyPoint[], first: Date, now = new Date()): MonthEnergy {
  const sorted = sorter([...points], '_id');
  const isCurrent = first.getFullYear() === now.getFullYear() && first.getMonth() === now.getMonth();
  const days = sorted.filter(({ _id }) => !isCurrent || _id <= now.getDate());
  return {
    labels: days.map(({ _id }) => _id),
    values: days.map((day) => Math.round(100 * wattHours(day)) / 100_000),
    day_wise: days
      .map((day) => ({
        date: day._id,
        sup_txt: ordinalSuffix(day._id),
        energy_kwh: toThousandths(wattHours(day)) || undefined,
      }))
      .reverse(),
    total_day_wise: toThousandths(days.reduce((sum, day) => sum + wattHours(day), 0)),
    trends: weekdayTrends(sorted, first),
  };
}

function weekdayTrends(points: EnergyPoint[], first: Date): (number | null)[] {
  const [year, month] = [first.getFullYear(), first.getMonth()];
  const inMonth = points.filter(({ _id }) => new Date(year, month, _id).getMonth() === month);
  return Array.from({ length: 7 }, (_, weekday) => {
    const used = inMonth
      .filter(({ _id }) => new Date(year, month, _id).getDay() === weekday)
      .map(({ avg_energy }) => energyUnits(avg_energy || 0));
    if (!used.length) return null;
    const sum = used.reduce((all, units) => all + units, 0);
    return Math.round((100 * sum) / (used.filter(Boolean).length || 1)) / 100;
  });
}

function ordinalSuffix(day: number): string {
  if (day > 10 && day < 14) return 'th';
  return ['th', 'st', 'nd', 'rd'][day % 10] ?? 'th';
}

import type { SwitchAppliance } from './device';

/** One run of a schedule or routine. */
export interface ScheduleRun {
  _id: string;
  action_time: string | number;
  success: boolean | number;
  /** Whether it switched on. */
  action?: boolean;
  fail_reason?: string;
  /** Of a routine: what it acted on. */
  switch_appliance_id?: SwitchAppliance | null;
}

/** A day above its runs. */
export interface DayHeading {
  day: Date;
  isToday: boolean;
}

export type HistoryRow = ScheduleRun | DayHeading;

export const isHeading = (row: object): row is DayHeading => 'day' in row;

/** The rows that the next runs add to those `shown`. A run without a readable time is left out. */
export const historyRows = (runs: ScheduleRun[], shown: HistoryRow[]): HistoryRow[] =>
  rowsByDay(runs, shown, ({ action_time }) => action_time);

export function rowsByDay<Run extends object>(
  runs: Run[],
  shown: (Run | DayHeading)[],
  timeOf: (run: Run) => string | number,
): (Run | DayHeading)[] {
  const dayOf = (run: Run) => new Date(timeOf(run)).setHours(0, 0, 0, 0);
  const rows: (Run | DayHeading)[] = [];
  const last = shown.at(-1);
  let current = last && !isHeading(last) ? dayOf(last) : undefined;
  for (const run of runs) {
    const day = dayOf(run);
    if (isNaN(day)) continue;
    if (day !== current) rows.push({ day: new Date(day), isToday: day === new Date().setHours(0, 0, 0, 0) });
    current = day;
    rows.push(run);
  }
  return rows;
}

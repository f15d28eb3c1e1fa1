/*
 * Runs are grouped under day headings, and a later part continues where the rows already shown
 * end.
 */
import { historyRows, isHeading } from './run-history';
import type { HistoryRow, ScheduleRun } from './run-history';

describe('historyRows', () => {
  const run = (day: number, hour: number): ScheduleRun => ({
    ...{ _id: `${day} ${hour}`, success: true },
    action_time: new Date(2026, 4, day, hour).toISOString(),
  });
  const shown = (rows: HistoryRow[]) =>
    rows.map((row) => (isHeading(row) ? (row.isToday ? 'Today' : `May ${row.day.getDate()}`) : row._id));

  afterEach(() => vi.useRealTimers());

  it('puts a heading where the day changes, once for runs that come in two parts', () => {
    vi.useFakeTimers({ now: new Date(2026, 4, 9, 12) });
    // Its time parses to an invalid date, whose day is NaN, so the run is skipped without a
    // heading.
    const unreadable = { ...run(8, 21), action_time: 'soon' };
    const first = historyRows([run(9, 7), unreadable, run(8, 20)], []);
    expect(shown(first)).toEqual(['Today', '9 7', 'May 8', '8 20']);
    // The last row of `first` is a run of May 8, so that day gets no second heading.
    expect(shown(historyRows([run(8, 7), run(6, 7)], first))).toEqual(['8 7', 'May 6', '6 7']);
  });
});

/*
 * Checks the time helpers against a clock that stands still at 10:20:30 on 29 February 2024, local
 * time. Sums of switch events, clock texts and message times all depend on that moment or on its
 * midnight.
 */
import {
  chatTimeStr,
  findDuration,
  getSecondsFromTime,
  getTimeFromMins,
  hhmmToTimeString,
  timeFormatter,
} from './time';

/**
 * Months count from 0, so 1 is February.
 */
const today = (hour: number, minute: number, second = 0) =>
  new Date(2024, 1, 29, hour, minute, second).getTime();

describe('times', () => {
  beforeEach(() => vi.useFakeTimers({ now: today(10, 20, 30) }));
  afterEach(() => vi.useRealTimers());

  // Over midnight, the first event switches off at 6:00 and counts 360 minutes; 8:00 to 9:30 adds
  // 90. That makes 450 of 1440 minutes, or 31.25 percent. A switch that is still on counts whole
  // minutes if there are events, 20 instead of 20.5, but keeps the half minute if there are none.
  it.each<[string, [type: number, at: number][], boolean, [number, number, number]]>([
    ['never on', [], false, [0, 0, 0]],
    ['on since midnight', [], true, [10, 20, (620.5 / 1440) * 100]],
    [
      'on over midnight, and once more',
      [
        [0, today(6, 0)],
        [1, today(8, 0)],
        [0, today(9, 30)],
      ],
      false,
      [7, 30, 31.25],
    ],
    [
      'repeated reports',
      [
        [1, today(8, 0)],
        [1, today(8, 30)],
        [0, today(9, 0)],
        [0, today(9, 30)],
      ],
      false,
      [1, 0, 100 / 24],
    ],
    ['still on, in whole minutes', [[1, today(10, 0)]], false, [0, 20, (20 / 1440) * 100]],
  ])('counts how long a switch was on: %s', (_, events, onSinceMidnight, expected) => {
    const [hours, minutes, percent] = findDuration(
      events.map(([event_type, timestamp]) => ({ event_type, timestamp })),
      onSinceMidnight,
    );
    expect([hours, minutes]).toEqual(expected.slice(0, 2));
    // The share is a quotient of floating-point numbers, so it is compared to nine decimals.
    expect(percent).toBeCloseTo(expected[2], 9);
  });

  // The hour after midnight stays 0 here, whereas the clock texts in the cases further down write
  // it as 12.
  it.each([
    [930, '9:30 AM', '09:30'],
    [1200, '12:00 PM', '12:00'],
    [1305, '1:05 PM', '13:05'],
    [2359, '11:59 PM', '23:59'],
    [5, '0:05 AM', '00:05'],
  ])('writes %i as %s and %s', (hhmm, short, long) => {
    expect([hhmmToTimeString(hhmm), hhmmToTimeString(hhmm, true)]).toEqual([short, long]);
  });

  // Hours up to 12 are padded to two digits, later ones are not.
  it.each([
    ['0', 5, false, '12:05 AM'],
    [9, '0', false, '09:00 AM'],
    [12, 30, false, '12:30 PM'],
    [13, 7, true, '1:07\nPM'],
    [21, 0, false, '9:00 PM'],
  ])('writes hour %s and minute %s into the record', (hour, mins, breaksLine, expected) => {
    const schedule = { hour, mins, time: '' };
    timeFormatter(schedule, 'hour', 'mins', 'time', breaksLine);
    expect(schedule.time).toBe(expected);
  });

  // Anything from today's midnight on shows the time alone, even noon of the next day; one minute
  // before midnight brings the date.
  it.each([
    [today(0, 5), '12:05 AM'],
    [today(23, 0), '11:00 PM'],
    [new Date(2024, 2, 1, 12, 0), '12:00 PM'],
    [new Date(2024, 1, 28, 23, 59), '28-02-2024 11:59 PM'],
    ['no date', ''],
  ])('tells when a message was written: %s', (written, expected) => {
    expect(chatTimeStr(written)).toBe(expected);
  });

  // Minutes outside 0 to 1439 become 00:01. 07:05 is 425 minutes, or 25,500 seconds; a text with
  // three parts gives 0.
  it('turns minutes and seconds of the day into texts and back', () => {
    expect([-1, 0, 90, 1439, 1440].map(getTimeFromMins)).toEqual([
      '00:01',
      '00:00',
      '01:30',
      '23:59',
      '00:01',
    ]);
    expect(['07:05', '07:05:00', '', undefined].map(getSecondsFromTime)).toEqual([25_500, 0, 0, 0]);
  });
});

/*
 * Checks the countdown text around whole hours and the last minute, and which typed minutes are
 * accepted.
 */
import { getRelativeTimeFromNow, readMinutes } from './switch-timer';

it.each([
  [3930, '1 hrs 5 min'],
  [3600, '1 hrs 0 min'],
  [599, '9 minutes'],
  [59, ''],
  [-60, ''],
])('tells of %i seconds as "%s"', (seconds, text) => {
  // Only Date stands still, so no time passes before the reading; otherwise 3600 seconds could
  // floor to 59 minutes.
  vi.useFakeTimers({ toFake: ['Date'] });
  expect(getRelativeTimeFromNow(new Date(Date.now() + seconds * 1000).toISOString())).toBe(text);
  vi.useRealTimers();
});

it.each([
  ['15', 15],
  ['7.5', 7],
  ['1440', 1440],
  ['1441', 'invalidTime2'],
  ['', 'invalidTime1'],
  [' ', 'invalidTime1'],
  ['abc', 'invalidTime1'],
  ['15 min', 'invalidTime1'],
])('reads "%s" as %s', (text, minutes) => expect(readMinutes(text)).toBe(minutes));

import { isReady, passageForm, passageRecord } from './passage-mode';

describe('passage mode', () => {
  const record = {
    passageMode: 1,
    isAllDay: 2,
    startDate: 480,
    endDate: 1020,
    weekDays: [2, 7],
    autoUnlock: 2,
  };

  it.each([
    ['as it is', {}, record],
    ['for the whole day', { isAllDay: true }, { ...record, isAllDay: 1, startDate: 0, endDate: 0 }],
    ['switched off, with all the rest', { isOn: false }, { ...record, passageMode: 2 }],
    ['without days', { days: undefined }, { ...record, weekDays: [] }],
  ])('goes back %s', (_, change, expected) =>
    expect(passageRecord({ ...passageForm(record), ...change })).toEqual(expected),
  );

  it.each([
    ['as it is', {}, true],
    ['without hours', { start: undefined }, false],
    ['from one hour to the same', { start: 0, end: 0 }, false],
    ['without hours, but all day', { isAllDay: true, start: undefined }, true],
    ['on no day', { days: Array(7).fill(false) }, false],
    ['at a lock that knows no days', { days: undefined }, true],
    ['switched off', { isOn: false, start: 0, end: 0, days: Array(7).fill(false) }, true],
  ])('can be saved %s: %s', (_, change, expected) =>
    expect(isReady({ ...passageForm(record), ...change })).toBe(expected),
  );
});

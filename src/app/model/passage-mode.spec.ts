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

  it('needs its hours unless it lasts all day', () => {
    const form = passageForm({ ...record, isAllDay: 1, weekDays: undefined });
    expect([form.start, form.days]).toEqual([undefined, undefined]);
    expect([isReady(form), isReady({ ...form, isAllDay: false })]).toEqual([true, false]);
  });
});

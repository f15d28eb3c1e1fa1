/*
 * Checks how a remote's next records follow from the unit's present state, both where codes are
 * made from the unit's constraints and where they are looked up among stored rows. It also covers
 * the state that remains after sending, and the parsing of a room reading. Cases that need another
 * state spread the start state into a new object, so the shared constant stays as it is.
 */
import { AC_START, nextFromConstraints, roomTemperature, stateAfter, wantedRows } from './ac-remote';
import type { AcConstraints, AcState } from './codeset';

describe('the remote of an air conditioner', () => {
  const constraints: AcConstraints = {
    modes: ['COOL', 'DRY', 'HEAT'],
    min_temp: 16,
    max_temp: 30,
    fan_speeds: ['AUTO', 'LOW', 'MID', 'HIGH'],
  };

  it.each<[string, AcState, AcConstraints | undefined, object]>([
    [
      'changes one thing with each key',
      AC_START,
      constraints,
      {
        'TEMP UP': { ...AC_START, temp_set: 21, func: 'TEMP UP' },
        'TEMP DOWN': { ...AC_START, temp_set: 19, func: 'TEMP DOWN' },
        MODE: { ...AC_START, mode_set: 'DRY', func: 'MODE DRY' },
        FAN_SPD: { ...AC_START, fan_set: 'FAN_LOW', func: 'FAN SPD LOW' },
        'POWER ON': { ...AC_START, func: 'POWER ON' },
        'POWER OFF': { ...AC_START, power_set: 'OFF', func: 'POWER OFF' },
      },
    ],
    [
      'stops at the warmest, and starts its lists again after the last entry',
      { ...AC_START, temp_set: '30', mode_set: 'HEAT', fan_set: 'FAN_MID' },
      constraints,
      {
        'TEMP UP': undefined,
        MODE: expect.objectContaining({ mode_set: 'COOL' }),
        FAN_SPD: expect.objectContaining({ func: 'FAN SPD HIGH', fan_set: 'FAN_HI' }),
      },
    ],
    [
      'stops at the coldest, and takes the first entry after one that is not listed',
      { ...AC_START, temp_set: 16, mode_set: 'AUTO', fan_set: 'FAN_HI' },
      constraints,
      {
        'TEMP DOWN': undefined,
        MODE: expect.objectContaining({ func: 'MODE COOL' }),
        FAN_SPD: expect.objectContaining({ fan_set: 'FAN_AUTO' }),
      },
    ],
    [
      'has no key for what the unit lacks',
      AC_START,
      { min_temp: 16, max_temp: 30 },
      { MODE: undefined, FAN_SPD: undefined },
    ],
    ['has no keys while nothing is known of the unit', AC_START, undefined, { 'POWER ON': undefined }],
  ])('%s', (_, state, limits, expected) => {
    const next: object = nextFromConstraints(state, limits);
    // The expected keys are laid over the result, which must not change by it; keys a case leaves
    // out go unchecked. `toEqual` treats undefined like an absent property, so an expected
    // undefined means that the key must be missing: at '30' with a maximum of 30, 31 is too warm
    // and 'TEMP UP' isn't offered.
    expect({ ...next, ...expected }).toEqual(next);
  });

  it('looks for a code in the same state first, then in any', () => {
    const same = { power_set: 'ON', swing_set: 'ON', mode_set: 'COOL' };
    const wanted = wantedRows({ ...AC_START, temp_set: '24' }, ['COOL', 'DRY']);
    expect(wanted['TEMP UP']).toEqual([
      { func: 'TEMP UP', temp_set: '25', ...same },
      { func: 'TEMP UP', temp_set: '25' },
    ]);
    expect(wanted['POWER ON']).toEqual([{ func: 'POWER ON', temp_set: '24' }, { func: 'POWER ON' }]);
    // DRY follows COOL in the list. A mode row is sought without a temperature, and always with
    // the power on.
    expect(wanted.MODE).toEqual([{ func: 'MODE DRY', mode_set: 'DRY', power_set: 'ON' }]);
    expect(wanted.FAN_SPD?.[0]).toEqual({ func: 'FAN SPD LOW', fan_set: 'FAN_LOW', ...same, temp_set: '24' });
    expect(wantedRows(AC_START, []).MODE).toBeUndefined();
  });

  it('keeps the temperature when it is switched off', () => {
    const state = { ...AC_START, temp_set: 27 };
    // The record carries 18 degrees, but switching off must keep the 27 of the state before. Under
    // 'TEMP DOWN' the same record counts, and its text '18' becomes the number 18.
    const off = { ...AC_START, temp_set: '18', power_set: 'OFF', func: 'POWER OFF' };
    expect(stateAfter(state, off)).toEqual({ ...state, power_set: 'OFF' });
    expect(stateAfter(state, { ...off, func: 'TEMP DOWN' }).temp_set).toBe(18);
  });

  // A reading counts only as text with a comma and a temperature above 0, so '27' without humidity
  // and the number 27 both give nothing.
  it.each([
    ['27,60', '27'],
    ['0,60', undefined],
    ['-3,60', undefined],
    ['27', undefined],
    [27, undefined],
  ])('reads %j as a room temperature of %s', (reading, expected) =>
    expect(roomTemperature(reading)).toBe(expected),
  );
});

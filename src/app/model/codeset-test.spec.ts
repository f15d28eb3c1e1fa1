/*
 * Checks which keys are tried for a codeset and what signal each one becomes. testKeysOf gives the
 * keys by name and testSignal turns one of them into what the blaster sends. The first test covers
 * air conditioners whose states are built from their constraints, the second those whose keys are
 * stored, along with other appliances.
 */
import { testKeysOf, testSignal } from './codeset-test';
import type { TestCodeset } from './codeset-test';

const blaster = { device: 'd1', userdevice: 'u1' };

describe('the test of a codeset', () => {
  it.each([
    [['COOL', 'AUTO'], [], { 'POWER ON': '', 'POWER OFF': undefined, 'MODE COOL': '' }],
    [['HEAT'], ['LOW'], { 'POWER ON': 'FAN_LOW', 'POWER OFF': undefined, 'MODE HEAT': 'FAN_LOW' }],
  ])('tries an air conditioner in its modes %o with fan speeds %o', (modes, fan_speeds, expected) => {
    const constraints = { modes, fan_speeds, min_temp: 16, max_temp: 30 };
    // With no stored keys, all that is tried must come from the constraints. AUTO gets no key, as
    // only COOL and HEAT have one of their own.
    const codeset: TestCodeset = { _id: 'c1', type: 3, keys: [], constraints };
    const keys = testKeysOf(codeset, true);
    const signals = Object.entries(keys).map(([name, key]) => [
      name,
      testSignal(codeset, key, true, blaster)!,
    ]);
    // An empty list of speeds gives an empty fan_set, while POWER OFF has none at all.
    expect(
      Object.fromEntries(signals.map(([name, signal]) => [name, (signal as { fan_set?: string }).fan_set])),
    ).toEqual(expected);
    // The temperature is the lowest allowed, 16. These keys carry no lengths, so the sum is not a
    // number and is sent as null.
    for (const [func, signal] of signals)
      expect(signal).toMatchObject({ ...blaster, func, temp_set: 16, codeset: 'c1', is_ac: true, len: null });
  });

  // One length is a text and the other a number; they must add up to 68 and not be joined as
  // "3434".
  const key = { code: '9000 4500', first_seq_len: '34', sec_seq_len: 34 };
  const common = { _id: 'c1', freq: 38, rpt_cnt: 1, mask: '0x10' };
  it.each<[string, TestCodeset, boolean, object | undefined]>([
    [
      'a protocol',
      { ...common, type: 1, len: 32, protocol: 3, keys: [{ POWER: '0x1' }] },
      false,
      { code: '0x1', len: 32, protocol: 3, mask: '0x10', ir_app: 'TEMP_IR_APP_NOT_ADDED_YET' },
    ],
    [
      'recorded codes',
      { ...common, type: 2, keys: { POWER: key } },
      false,
      { ...key, len: 68, mask: '0x10', ir_app: 'TEMP_IR_APP_NOT_ADDED_YET' },
    ],
    [
      'recorded states',
      { ...common, type: 2, keys: [{ ...key, func: 'POWER' }] },
      true,
      { ...key, len: 68, func: 'POWER', type: 2 },
    ],
    ['an unknown kind', { ...common, type: 4 as 2, keys: { POWER: key } }, false, undefined],
  ])('sends %s', (_, codeset, isAc, expected) => {
    // POWER is found in each shape of `keys`: in the first map of a list, in a plain map, or by
    // `func` in a list of states.
    const signal = testSignal(codeset, testKeysOf(codeset, isAc)['POWER'], isAc, blaster);
    if (expected) expect(signal).toMatchObject({ ...blaster, freq: 38, rpt_cnt: 1, ...expected });
    else expect(signal).toBeUndefined();
  });
});

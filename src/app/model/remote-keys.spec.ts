import { fanSpeedAfter, homeAutomationKeys, homeAutomationPower, searchKeys } from './remote-keys';

const keysOf = (...names: string[]) => Object.fromEntries(names.map((name) => [name, 'code']));

describe("the remote of a room's equipment", () => {
  it('sorts its keys into lights, fans and others', () => {
    const keys = keysOf(
      'LIGHT 1',
      'NIGHT LIGHT 2',
      'FAN UP',
      'FAN DOWN',
      'FAN2 POWER',
      'FAN11 UP',
      'POWER ON',
      'POWER',
    );
    expect(homeAutomationKeys(keys)).toEqual({
      light_keys: ['LIGHT 1', 'NIGHT LIGHT 2'],
      fan_keys: [{ fan_up: 'FAN UP', fan_down: 'FAN DOWN' }, { fan_power: 'FAN2 POWER' }],
      other_keys: ['FAN11 UP', 'POWER'],
    });
  });

  it.each([
    [['POWER'], 'POWER'],
    [['MOOD'], undefined],
    [['ALL OFF', 'POWER ON'], 'ALL OFF'],
    [['POWER OFF', 'ALL ON'], 'POWER OFF'],
    [['ALL ON', 'POWER ON', 'POWER OFF'], 'ALL ON'],
    [['POWER ON', 'POWER OFF', 'POWER'], { on: 'POWER ON', off: 'POWER OFF' }],
    [['ALL ON', 'ALL OFF'], { on: 'ALL ON', off: 'ALL OFF' }],
  ])('with %j its power key sends %j', (names, expected) =>
    expect(homeAutomationPower(keysOf(...names))).toEqual(expected),
  );
});

it.each([
  ['FAN UP', 4],
  ['FAN DOWN', 2],
  ['SET SPEED 12', 12],
  ['LIGHT', 3],
])('a fan at speed 3 is after %s at %i', (key, expected) => expect(fanSpeedAfter(3, key)).toBe(expected));

it('finds keys in any case, and all for blanks', () => {
  const keys = ['VOLUME UP', 'MUTE', 'VOLUME DOWN'];
  expect(searchKeys(keys, 'vOL', (key) => key)).toEqual(['VOLUME UP', 'VOLUME DOWN']);
  expect(searchKeys(keys, '  ', (key) => key)).toEqual(keys);
});

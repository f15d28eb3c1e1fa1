import { brightnessText, motionToast, temperatureText, toggleText } from './readings';

describe('readings', () => {
  it.each<[unknown, 'c' | 'f', boolean, string]>([
    [21, 'c', false, '21'],
    [21.46, 'c', false, '21.5'],
    [21.25, 'c', false, '21.3'],
    [-21.25, 'c', false, '-21.3'],
    ['21.0', 'c', false, '21.0'],
    ['21.0', 'c', true, '21'],
    ['21.5', 'c', true, '21.5'],
    [21, 'f', false, '69.8'],
    ['25', 'f', true, '77'],
    [-40, 'f', false, '-40'],
    ['0', 'f', false, '32'],
    [0, 'f', false, ''],
    ['n/a', 'c', false, 'n/a'],
    ['n/a', 'f', true, 'n/a'],
  ])('shows a temperature of %j in %s (text: %s) as "%s"', (value, unit, isText, expected) =>
    expect(temperatureText(value, unit, isText)).toBe(expected),
  );

  it('shows brightness in percent, rounded up', () => {
    expect([0, 1, 51, 128, 255].map(brightnessText)).toEqual(['Select', '1%', '20%', '51%', '100%']);
  });

  it.each([
    ['detected', 90, 'Motion detected 2 mins ago'],
    ['detected', -30, 'Motion detected just now'],
    ['not_detected', 0, 'No motion detected now'],
    ['not_detected', 60, 'No motion detected since 1 mins'],
    ['detected', undefined, ''],
    ['unreachable', undefined, 'motion sensor is unreachable'],
  ] as const)('tells of a sensor that is %s since %s seconds', (state, seconds, expected) => {
    vi.useFakeTimers({ now: 1e12 });
    expect(motionToast(state, seconds === undefined ? undefined : 1e12 - seconds * 1000)).toBe(expected);
    vi.useRealTimers();
  });

  it.each([
    [undefined, 'OFF', 'CLOSE'],
    ['0', 'OFF', 'CLOSE'],
    [true, 'ON', 'OPEN'],
    [2, 'ON', 'PAUSE'],
    ['3', 'ON', 'POS'],
    ['open', 'ON', undefined],
  ])('reads %j as "%s", and of a curtain as "%s"', (value, word, ofCurtain) =>
    expect([toggleText(value), toggleText(value, 'curtain')]).toEqual([word, ofCurtain]),
  );
});

import { PASSCODE_FOR_EVER, isPasscode, newValidity, passcodeValidity, periodOf } from './lock-credentials';

describe('what opens a lock', () => {
  const { start, end } = PASSCODE_FOR_EVER;
  const noon = '2026-12-23T12:00';
  const atNoon = new Date(2026, 11, 23, 12).getTime();

  it.each([
    ['permanent', '', '', { start, end }],
    ['timed', noon, noon, { start: atNoon, end: atNoon }],
    ['timed', '2026-12-23T12:01', noon, 'dateErr2'],
    ['timed', '', noon, 'dateErr'],
  ] as const)('opens it %s from "%s" to "%s"', (kind, from, to, period) =>
    expect(periodOf({ kind, from, to }, PASSCODE_FOR_EVER)).toEqual(period),
  );

  it('is offered for a week from now on, by the clock on the wall', () => {
    const { from, to } = newValidity(atNoon + 59_000);
    expect([from, to]).toEqual([noon, '2026-12-30T12:00']);
  });

  it('is offered from now on also when the clock changes today', () => {
    vi.stubEnv('TZ', 'Australia/Sydney');
    const now = new Date(2027, 3, 3, 17).getTime();
    expect(newValidity(now).from).toBe('2027-04-03T17:00');
    vi.unstubAllEnvs();
  });

  it.each([
    [3, 0, 0, 'permanent'],
    [3, start, end, 'permanent'],
    [3, start, end - 1, 'timed'],
    [2, 5, 6, 'permanent'],
    [1, 5, 6, 'otp'],
    [14, 0, 0, 'sundays'],
    [99, 5, 6, undefined],
  ])('is a passcode of type %i from %i to %i: %s', (type, from, to, validity) =>
    expect(passcodeValidity(type, { start: from, end: to })).toBe(validity),
  );

  it.each([
    ['012345', true],
    ['123456789', true],
    ['12345', false],
    ['1234567890', false],
    ['12 456', false],
    ['', false],
  ])('takes "%s" for a passcode: %s', (text, isOne) => expect(isPasscode(text)).toBe(isOne));
});

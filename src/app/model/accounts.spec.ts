/*
 * Pins down the rules for accounts: which addresses are accepted, what holds up each step of
 * signing up or a password reset, what the requests contain, and where a period of the security
 * log begins. Some requests depend on the brand's flags, which live in the shared build settings,
 * so tests set them first and they are emptied after each test.
 */
import {
  LogPeriod,
  SignUpStep,
  isEmail,
  isPhone,
  registrationRequest,
  resetFault,
  signUpFault,
  signUpRequest,
  startOfPeriod,
} from './accounts';
import { build } from './build-settings';
import type { BrandFlags } from './build-settings';

const byEmail = { name: 'Mira', email: 'mira@example.com', num: '', pass: 'secret-1', pass1: 'secret-1' };
const byPhone = { ...byEmail, email: '', num: '9812300009' };

function setBrand(flags: BrandFlags) {
  // The whole table is replaced by one entry under the current partner's name, so no flag from an
  // earlier call remains.
  build.BrandTable = { [build.partner_meta!.name]: flags };
}

afterEach(() => setBrand({}));

describe('addresses', () => {
  it.each([
    ['mira@example.com', true],
    ['mira.rao+home@mail.example.co.in', true],
    ['"mira rao"@example.com', true],
    ['mira@[192.168.1.9]', true],
    ['mira@example', false],
    ['mira..rao@example.com', false],
    ['mira rao@example.com', false],
    ['mira@example.com, ravi@example.com', false],
  ])('takes %s for an e-mail address: %s', (text, expected) => expect(isEmail(text)).toBe(expected));

  it.each([
    ['9812300009', true],
    ['(981) 230-0009', true],
    ['981230009', false],
    ['+919812300009', false],
  ])('takes %s for a phone number: %s', (text, expected) => expect(isPhone(text)).toBe(expected));
});

describe('signing up', () => {
  // Each form is faulty in one respect only, so the text shows which rule stopped it; the short
  // password is repeated in `pass1` to keep the two equal. Undefined stands for a step that may go
  // on.
  it.each([
    [SignUpStep.ADDRESS, byEmail, undefined],
    [SignUpStep.ADDRESS, { ...byEmail, email: 'mira@' }, 'invalidEmail'],
    [SignUpStep.ADDRESS, { ...byPhone, num: '98123' }, 'invalidPhone'],
    [SignUpStep.NAME, { ...byEmail, name: 'Mi' }, 'nameRequired'],
    [SignUpStep.PASSWORD, { ...byEmail, pass: 'short', pass1: 'short' }, 'passwordLength'],
    [SignUpStep.PASSWORD, { ...byEmail, pass1: 'secret-2' }, 'samePassword'],
    [SignUpStep.PASSWORD, byEmail, undefined],
  ])('step %s of %o is held up by %s', (step, form, text) =>
    expect(signUpFault(step, form, !form.email)?.text).toBe(text && `SignupPage.${text}`),
  );

  it('registers with 0 for no phone number, and without a password where the brand has none', () => {
    // `toEqual` also fails on extra fields that have a value, so this request must not carry the
    // `type` that the next one has.
    expect(registrationRequest(byEmail, 'India')).toEqual({
      email: 'mira@example.com',
      name: 'Mira',
      password: 'secret-1',
      phone: 0,
      country: 'India',
      timezone: expect.any(String),
      partner: 'partner-1',
      v2: true,
    });
    setBrand({ enable_otp_login: { strict: true } });
    expect(registrationRequest({ ...byPhone, pass: '' }, 'India')).toMatchObject({
      password: '',
      phone: 9812300009,
      type: 'otp',
    });
  });

  it.each([
    ['no phone number', {}, byEmail, 'India', { phone: '' }],
    ['a phone number', {}, byPhone, 'India', { phone: 9812300009 }],
    ['the country', { enable_intl: true }, byPhone, 'India', { phone: 9812300009, country: 'India' }],
    ['no phone number abroad', { enable_intl: true }, byEmail, 'Nepal', { country: 'Nepal' }],
  ])('ends with %s', (_, flags, form, country, expected) => {
    setBrand(flags);
    const { phone, ...request } = signUpRequest(form, country, '012345', null);
    // For `toEqual` a field that is undefined is as good as absent. A row that expects only `{
    // phone: '' }` therefore also demands that no country is sent, though 'India' was passed in,
    // and the Nepal row demands that the phone is missing rather than empty.
    expect({ phone, country: 'country' in request ? request.country : undefined }).toEqual(expected);
    expect(request).toMatchObject({ otp: '012345', notification_id: null });
  });
});

// One character is enough for the code, while the password needs six: 'short' has five and is
// refused, 'secret' just passes.
it.each([
  ['', 'secret-1', 'otpToast'],
  ['1', '', 'passwordToast'],
  ['1', 'short', 'passwordLengthToast'],
  ['1', 'secret', undefined],
])('a reset with code "%s" and password "%s" is held up by %s', (otp, password, text) =>
  expect(resetFault(otp, password)?.text).toBe(text && `ForgotPasswordPage.${text}`),
);

// A day that the earlier month lacks becomes that month's last day: 31 March goes back to 28
// February, and 31 January, two months back, to 30 November of the year before. The time of day
// stays.
it.each([
  [LogPeriod.WEEK, '2026-03-03T08:30', '2026-02-24T08:30'],
  [LogPeriod.MONTH, '2026-03-31T08:30', '2026-02-28T08:30'],
  [LogPeriod.TWO_MONTHS, '2026-01-31T08:30', '2025-11-30T08:30'],
  [LogPeriod.TWO_MONTHS, '2026-05-15T08:30', '2026-03-15T08:30'],
])('period %s of the security log starts, on %s, at %s', (period, now, start) =>
  expect(startOfPeriod(period, new Date(now))).toEqual(new Date(start)),
);

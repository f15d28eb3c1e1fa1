import { brandFlags, partnerId } from './build-settings';

/** What is wrong in a form: the name of the field, and the key of the text that says so. */
export interface Fault {
  at: string;
  text: string;
}

const EMAIL =
  /^(?:[^<>()[\]\\.,;:\s@"]+(?:\.[^<>()[\]\\.,;:\s@"]+)*|".+")@(?:\[\d{1,3}(?:\.\d{1,3}){3}\]|(?:[a-z\d-]+\.)+[a-z]{2,})$/i;
const PHONE = /^\(?\d{3}\)?[- ]?\d{3}[- ]?\d{4}$/;

export const isEmail = (text = '') => EMAIL.test(text);
export const isPhone = (text = '') => PHONE.test(text);

/** A phone number as the backend takes it: 0 stands for none. */
export const phoneNumber = (text: string | number = '') => Number(String(text).replace(/\D/g, ''));

// Signing up

/** The country that phone numbers are taken from. */
export const PHONE_COUNTRY = 'India';

export interface SignUpForm {
  name: string;
  email: string;
  num: string;
  pass: string;
  pass1: string;
}

export const SignUpStep = { ADDRESS: 0, NAME: 1, PASSWORD: 2, OTP: 3 } as const;
export type SignUpStep = (typeof SignUpStep)[keyof typeof SignUpStep];

/** Whether accounts of this brand have no password: who signs in gets a code each time. */
export const hasNoPasswords = () => brandFlags().enable_otp_login?.strict === true;

/** What keeps a step of the sign-up from being left. */
export function signUpFault(step: SignUpStep, form: SignUpForm, isByPhone: boolean): Fault | undefined {
  const { name, email, num, pass, pass1 } = form;
  const fault = (at: keyof SignUpForm, text: string) => ({ at, text: `SignupPage.${text}` });
  if (step === SignUpStep.ADDRESS && isByPhone && !isPhone(num)) return fault('num', 'invalidPhone');
  if (step === SignUpStep.ADDRESS && !isByPhone && !isEmail(email)) return fault('email', 'invalidEmail');
  if (step === SignUpStep.NAME && name.length < 3) return fault('name', 'nameRequired');
  if (step === SignUpStep.PASSWORD && pass.length < 6) return fault('pass', 'passwordLength');
  if (step === SignUpStep.PASSWORD && pass !== pass1) return fault('pass1', 'samePassword');
  return undefined;
}

const timezone = () => Intl.DateTimeFormat().resolvedOptions().timeZone;

const newAccount = ({ email, name, pass }: SignUpForm) => ({
  email,
  name,
  password: pass,
  partner: partnerId(),
  v2: true,
  ...(hasNoPasswords() && { type: 'otp' }),
});

/** Asks for the code that proves the address. */
export const registrationRequest = (form: SignUpForm, country: string) => ({
  ...newAccount(form),
  phone: phoneNumber(form.num),
  country,
  timezone: timezone(),
});

/** Makes the account. A phone number that wasn't given is empty here, and absent abroad. */
export const signUpRequest = (
  form: SignUpForm,
  country: string,
  otp: string,
  notification_id: object | null,
) => ({
  ...newAccount(form),
  ...whereabouts(country),
  phone: country === PHONE_COUNTRY ? phoneNumber(form.num) || '' : undefined,
  otp,
  notification_id,
});

/** What brands that sell in more than one country want to know besides. */
export const whereabouts = (country: string = PHONE_COUNTRY) =>
  brandFlags().enable_intl ? { country, timezone: timezone() } : {};

/** What is wrong with a code and the new password that it is to set. */
export function resetFault(otp: string, password: string): Fault | undefined {
  const fault = (at: string, text: string) => ({ at, text: `ForgotPasswordPage.${text}` });
  if (!otp) return fault('otp', 'otpToast');
  if (!password) return fault('pass', 'passwordToast');
  return password.length < 6 ? fault('pass', 'passwordLengthToast') : undefined;
}

// The security log

export interface SecurityEvent {
  type: number;
  date: string;
  time: string;
  /** What it came from. */
  c: string;
  ip: string;
}

export const LogPeriod = { WEEK: 1, MONTH: 2, TWO_MONTHS: 3 } as const;
export type LogPeriod = (typeof LogPeriod)[keyof typeof LogPeriod];

export function startOfPeriod(period: LogPeriod, now = new Date()): Date {
  const start = new Date(now);
  if (period === LogPeriod.WEEK) {
    start.setDate(now.getDate() - 7);
    return start;
  }
  start.setMonth(now.getMonth() - (period === LogPeriod.MONTH ? 1 : 2));
  // A day that the earlier month lacks has run over into the next one: back to that month's last.
  if (start.getDate() !== now.getDate()) start.setDate(0);
  return start;
}

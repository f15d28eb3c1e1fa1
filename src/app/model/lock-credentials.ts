import { TT_PASSCODE_VALIDITY_TYPES as TYPES } from './tables/lock-vendor';

/** From when to when something opens a lock, in ms. */
export interface Period {
  start: number;
  end: number;
}

/** For fingerprints and key cards. */
export const FOR_EVER: Period = { start: 0, end: 0 };
/** Locks take no passcode without an end. */
export const PASSCODE_FOR_EVER: Period = { start: 1546257943265, end: 4102401981944 };

/** What opens a lock, as the vendor's cloud lists it; its moments in ms. */
interface Credential {
  startDate: number;
  endDate: number;
}

export interface Fingerprint extends Credential {
  fingerprintId: number;
  fingerprintNumber: string;
  fingerprintName: string;
}

export interface KeyCard extends Credential {
  cardId: number;
  cardNumber: string;
  cardName: string;
}

export interface Passcode extends Credential {
  keyboardPwdId: number;
  keyboardPwd: string;
  keyboardPwdName?: string;
  keyboardPwdType?: number;
}

export type ValidityKind = 'permanent' | 'timed' | 'once';

/** A validity as it is being chosen. The moments are local ones, as 2026-12-23T19:05, and empty when not chosen. */
export interface Validity {
  kind: ValidityKind;
  from: string;
  to: string;
}

const WEEK = 604_800_000;

/** For ever, or else for the coming week. */
export const newValidity = (now = Date.now()): Validity => ({
  kind: 'permanent',
  from: localMoment(now),
  to: localMoment(now + WEEK),
});

const localMoment = (ms: number) =>
  new Date(ms - new Date(ms).getTimezoneOffset() * 60_000).toISOString().slice(0, 16);

/** The period that was chosen, or what is wrong with it. */
export function periodOf({ kind, from, to }: Validity, forEver = FOR_EVER): Period | 'dateErr' | 'dateErr2' {
  if (kind === 'permanent') return forEver;
  const [start, end] = [from, to].map((moment) => new Date(moment).getTime());
  if (isNaN(start) || isNaN(end)) return 'dateErr';
  return start > end ? 'dateErr2' : { start, end };
}

export const isPasscode = (text: string) => /^\d{6,9}$/.test(text);

const PASSCODE_VALIDITIES: Partial<Record<number, string>> = {
  [TYPES.ONE_TIME]: 'otp',
  [TYPES.PERMANENT]: 'permanent',
  [TYPES.TIMED]: 'timed',
  [TYPES.ERASE]: 'erase',
  [TYPES.WEEKEND_CYCLIC]: 'weekends',
  [TYPES.DAILY_CYCLIC]: 'daily',
  [TYPES.WORKING_DAYS_CYCLIC]: 'workingdays',
  [TYPES.MONDAY_CYCLIC]: 'mondays',
  [TYPES.TUESDAY_CYCLIC]: 'tuesdays',
  [TYPES.WEDNESDAY_CYCLIC]: 'wednesdays',
  [TYPES.THURSDAY_CYCLIC]: 'thursdays',
  [TYPES.FRIDAY_CYCLIC]: 'fridays',
  [TYPES.SATURDAY_CYCLIC]: 'saturdays',
  [TYPES.SUNDAY_CYCLIC]: 'sundays',
};

/** When a passcode opens its lock, in a word; nothing for a type that isn't known. */
export function passcodeValidity(type: number | undefined, { start, end }: Period): string | undefined {
  const lastsForEver = [FOR_EVER, PASSCODE_FOR_EVER].some((each) => each.start === start && each.end === end);
  if (type === TYPES.TIMED && lastsForEver) return 'permanent';
  return PASSCODE_VALIDITIES[type ?? 0];
}

type Instant = number | Date;

const DAY_MINUTES = 1440;

const twoDigits = (value: number) => String(value).padStart(2, '0');

export const findSecsInterval = (from: Instant, to: Instant) => (Number(to) - Number(from)) / 1000;
export const findMinsInterval = (from: Instant, to: Instant) => findSecsInterval(from, to) / 60;
export const findHrsInterval = (from: Instant, to: Instant) => findMinsInterval(from, to) / 60;

export interface SwitchEvent {
  /** 1 on, 0 off. */
  event_type: number;
  timestamp: Instant;
}

/**
 * How long a switch was on today: hours, minutes and the share of the day in percent. What began before midnight shows
 * in a first event that switches off or, without any event, in `onSinceMidnight`.
 */
export function findDuration(
  events: readonly SwitchEvent[],
  onSinceMidnight = false,
): [hours: number, minutes: number, percent: number] {
  const midnight = new Date().setHours(0, 0, 0, 0);
  const wasOn = events.length ? events[0].event_type === 0 : onSinceMidnight;
  let onSince: Instant | undefined = wasOn ? midnight : undefined;
  let total = 0;
  for (const { event_type, timestamp } of events) {
    if (event_type === 1) onSince ??= timestamp;
    if (event_type !== 0 || onSince === undefined) continue;
    total += findMinsInterval(onSince, timestamp);
    onSince = undefined;
  }
  if (onSince !== undefined) {
    const open = findMinsInterval(onSince, Date.now());
    total += events.length ? Math.floor(open) : open;
  }
  return [Math.floor(total / 60), Math.floor(total % 60), (total / DAY_MINUTES) * 100];
}

/** The time of a number such as 930; the hour after midnight is 0 in both forms. */
export function hhmmToTimeString(hhmm: number, is24Hours = false): string {
  const hour = Math.floor(hhmm / 100);
  const minute = twoDigits(hhmm % 100);
  if (is24Hours) return `${twoDigits(hour)}:${minute}`;
  return `${hour > 12 ? hour - 12 : hour}:${minute} ${hour >= 12 ? 'PM' : 'AM'}`;
}

/** A time of day on the 12-hour clock, as 9:05 AM; `isLong` writes 09:05 AM. */
export function clockText(hour: number, minute: number, isLong = false): string {
  const shown = hour % 12 || 12;
  return `${isLong ? twoDigits(shown) : shown}:${twoDigits(minute)} ${hour < 12 ? 'AM' : 'PM'}`;
}

/** The day on which the phone's clock stands, as 2026-12-24. */
export const dayText = (date: Date) =>
  `${date.getFullYear()}-${twoDigits(date.getMonth() + 1)}-${twoDigits(date.getDate())}`;

/** A record's time of a text such as 07:05. */
export const textToTime = (time: string) => ({
  hour: parseInt(time.slice(0, 2), 10),
  mins: parseInt(time.slice(3, 5), 10),
});

/** The time of a text such as 18:30 as one number, 1830. */
export function hhmmOf(time: string): number {
  const { hour, mins } = textToTime(time);
  return hour * 100 + mins;
}

export const timeToText = ({ hour = 0, mins = 0 }: { hour?: number; mins?: number }) =>
  `${twoDigits(hour)}:${twoDigits(mins)}`;

/** Writes a record's hour and minute as a text into the record, as 09:05 AM or 9:05 PM. */
export function timeFormatter<T extends object>(
  record: T,
  hourKey: keyof T,
  minuteKey: keyof T,
  textKey: keyof T,
  breaksLine = false,
): void {
  const hour = parseInt(String(record[hourKey]), 10);
  const minute = parseInt(String(record[minuteKey]), 10);
  const text = clockText(hour, minute, hour <= 12);
  record[textKey] = (breaksLine ? text.replace(' ', '\n') : text) as T[keyof T];
}

/** The instant of a record's time; none for what can't be read. */
export function instantOf(time: Instant | string | undefined): Date | undefined {
  const date = new Date(time ?? NaN);
  return isNaN(date.getTime()) ? undefined : date;
}

/** A moment in full, as Wed Dec 23 2026, 3:06 PM. */
export const momentText = (date: Date) =>
  `${date.toDateString()}, ${clockText(date.getHours(), date.getMinutes())}`;

/** When a message was written: the time alone for today's. */
export function chatTimeStr(written: Instant | string): string {
  const date = instantOf(written);
  if (!date) return '';
  const time = clockText(date.getHours(), date.getMinutes(), true);
  if (date.getTime() >= new Date().setHours(0, 0, 0, 0)) return time;
  return `${twoDigits(date.getDate())}-${twoDigits(date.getMonth() + 1)}-${date.getFullYear()} ${time}`;
}

/** Minutes as hours and minutes; what isn't within a day is taken for a minute. */
export function getTimeFromMins(minutes: number): string {
  if (!(minutes >= 0 && minutes < DAY_MINUTES)) return '00:01';
  return `${twoDigits(Math.floor(minutes / 60))}:${twoDigits(Math.floor(minutes % 60))}`;
}

const AGES = [
  ['day', 86_400],
  ['hour', 3600],
  ['minute', 60],
] as const;

/** How long ago something was, in words, such as "5 minutes ago". */
export function timeAgo(instant: Instant, language?: string): string {
  const seconds = findSecsInterval(instant, Date.now());
  const words = new Intl.RelativeTimeFormat(language, { numeric: 'auto' });
  const [unit, length] = AGES.find(([, length]) => seconds >= length) ?? ['second', Infinity];
  return words.format(-Math.floor(seconds / length) || 0, unit);
}

/** The seconds since midnight of a text such as 07:05; 0 for any other. */
export function getSecondsFromTime(time: string | undefined): number {
  const parts = (time ?? '').split(':').map((part) => parseInt(part, 10));
  return parts.length === 2 ? 60 * (60 * parts[0] + parts[1]) || 0 : 0;
}

export const delay = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms));

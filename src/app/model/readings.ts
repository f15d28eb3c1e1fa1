import { findMinsInterval } from './time';

/** What a motion sensor says, in words; empty when there is nothing to tell. */
export function motionToast(state: 'detected' | 'not_detected' | 'unreachable', since?: number): string {
  if (state === 'unreachable') return 'motion sensor is unreachable';
  if (!since) return '';
  // A sensor's clock may be ahead of the phone's.
  const minutes = Math.max(0, Math.ceil(findMinsInterval(since, Date.now())));
  if (state === 'detected') return `Motion detected ${minutes ? `${minutes} mins ago` : 'just now'}`;
  return minutes ? `No motion detected since ${minutes} mins` : 'No motion detected now';
}

/**
 * A temperature in the user's unit, with one decimal where it isn't whole; empty for 0, which sensors send for none.
 * A text that is whole is shown as it came, unless it `isText` to be read as a number.
 */
export function temperatureText(value: unknown, unit: 'c' | 'f', isText = false): string {
  if (!value) return '';
  const celsius = parseFloat(String(value));
  const isWhole = !isText && Number(value) % 1 === 0;
  if (isNaN(celsius) || (unit === 'c' && isWhole)) return String(value);
  const shown = unit === 'f' ? 1.8 * celsius + 32 : celsius;
  return Number.isInteger(shown) ? String(shown) : shown.toFixed(1);
}

/** A light's brightness, from 0 to 255, in percent. */
export const brightnessText = (value: number | null | undefined) =>
  value ? `${Math.ceil((value * 100) / 255)}%` : 'Select';

const CURTAIN_STATES = ['CLOSE', 'OPEN', 'PAUSE', 'POS'];

/** What something was switched to, in a word; a curtain has more of them, and none for a state that it doesn't know. */
export function toggleText(value: unknown, kind?: string): string | undefined {
  const state = value ? Number(value) : 0;
  return kind === 'curtain' ? CURTAIN_STATES[state] : state === 0 ? 'OFF' : 'ON';
}

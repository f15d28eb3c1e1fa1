import { SMS_TOGGLE_PREFIX } from './tables/common';

/** The message that switches a GSM device; empty for what is neither on nor off. */
export function getSmsMessage(state: number | string | boolean | undefined): string {
  if (state === 1 || state === '1' || state === true) return `${SMS_TOGGLE_PREFIX} 1`;
  if (state === 0 || state === '0' || state === false || state === '') return `${SMS_TOGGLE_PREFIX} 0`;
  return '';
}

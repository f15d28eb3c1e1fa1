import type { NfcRecord, NfcTag } from '../model/nfc-tag';
import { facility } from './phone';
import type { PushData } from './push';

/** The two ways in which a phone reports a tag. One touch goes both. */
export type NfcListener = 'mime' | 'ndef';

/** Reads and writes NFC tags. Events: "mime" and "ndef", each with the tag that was touched. */
export interface Nfc {
  createNotificationChannel(): Promise<void>;
  /** Rejects with "NFC_DISABLED" while NFC is switched off, with anything else on a phone without it. */
  isEnabled(): Promise<void>;
  showSettings(): Promise<void>;
  /** Makes the phone report tags in this way from now on. */
  listen(options: { to: NfcListener }): Promise<void>;
  /** Writes to the tag that is in reach. */
  write(message: { records: NfcRecord[] }): Promise<void>;
  /** The tag that started the app or brought it back; it is given once. */
  getInitialPushPayload(): Promise<{ tag?: NfcTag }>;
  /** The video call for which the phone opened the app by itself; it is given once. */
  getCallPayload(): Promise<{ call?: PushData }>;
}

export const nfc = facility<Nfc>('Nfc');

import { fromBase64 } from './base64';
import { buf2hex, bytesToString, stringToBytes } from './ciphers';

/** A connected Bluetooth device and what can be read and written there. */
export interface Peripheral {
  id: string;
  characteristics?: { service?: string; characteristic?: string; properties: string[] }[];
}

export interface SerialChannel {
  service: string;
  characteristic: string;
}

const NEWLINE = 10;

/** Puts a device's lines together from the chunks in which its bytes arrive. */
export class LineReader {
  private started = '';

  /** The line, when the chunk ends one. What a chunk holds beyond that is padding. */
  read(chunk: Uint8Array): string | undefined {
    const end = chunk.indexOf(NEWLINE);
    this.started += bytesToString(end < 0 ? chunk : chunk.subarray(0, end));
    if (end < 0) return undefined;
    const line = this.started;
    this.started = '';
    return line;
  }
}

/** A byte for each character, and a newline at the end. */
export const lineBytes = (text: string) => stringToBytes(text.endsWith('\n') ? text : `${text}\n`);

/** The first characteristic that both takes lines and sends them. */
export function serialChannelOf({ characteristics = [] }: Peripheral): SerialChannel | undefined {
  const { service, characteristic } =
    characteristics.find(({ properties }) =>
      ['Notify', 'WriteWithoutResponse'].every((needed) => properties.includes(needed)),
    ) ?? {};
  return service && characteristic ? { service, characteristic } : undefined;
}

/** The device id that a peripheral advertises behind the two bytes of its maker. */
export const advertisedDeviceId = (manufacturerData = '') => buf2hex(fromBase64(manufacturerData)).slice(4);

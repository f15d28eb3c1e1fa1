import { cbc } from '@noble/ciphers/aes.js';
import { bytesToHex, hexToBytes, randomBytes, utf8ToBytes } from '@noble/ciphers/utils.js';
import { fromBase64, toBase64 } from './base64';

/** Opens a device's encrypted message; null when it can't be opened. A wrong key gives a text that is no JSON. */
export function getMqttPayload(payload: string, meta: string, key: string): string | null {
  try {
    const padded = cbc(hexToBytes(key), fromBase64(meta), { disablePadding: true }).decrypt(
      fromBase64(payload),
    );
    const end = padded.findLastIndex((byte) => byte !== 0) + 1;
    return bytesToString(padded.subarray(0, end).map((byte) => (byte < 32 || byte === 127 ? 32 : byte)));
  } catch {
    console.warn('A device message could not be decrypted');
    return null;
  }
}

/** Encrypts a command frame for a Bluetooth device, each with a vector of its own. */
export function encryptMessage(message: string, key: string): { enc_message: string; iv: string } {
  const iv = hexToBytes(getRandomIv());
  return { enc_message: toBase64(cbc(hexToBytes(key), iv).encrypt(utf8ToBytes(message))), iv: toBase64(iv) };
}

export const getRandomIv = () => bytesToHex(randomBytes(16));

/** `n` hexadecimal digits. */
export const generateRandomBytes = (n: number) => bytesToHex(randomBytes(Math.ceil(n / 2))).slice(0, n);

/** One byte for each character, of which it keeps the lower half. */
export const stringToBytes = (text: string) =>
  Uint8Array.from({ length: text.length }, (_, at) => text.charCodeAt(at));
export const buf2hex = (bytes: Uint8Array) => bytesToHex(bytes);
export const str2hex = (text: string) => buf2hex(stringToBytes(text));
export const hexStringToByte = (hex?: string) => hexToBytes(hex ?? '');

export function bytesToString(bytes: Uint8Array): string;
export function bytesToString(bytes: Uint8Array | undefined): string | null;
export function bytesToString(bytes?: Uint8Array): string | null {
  return bytes ? Array.from(bytes, (byte) => String.fromCharCode(byte)).join('') : null;
}

/** A Wi-Fi password as a device's hotspot takes it. Throws for a character beyond code 255. */
export const getConfigWiFiPass = (password: string) => [...btoa(password)].reverse().join('');

/*
 * Checks both directions of the payload encryption and the small conversions around it. Node's own
 * crypto plays the other side: it builds the messages that getMqttPayload opens and decrypts what
 * encryptMessage makes, so the two implementations have to agree.
 */
import { createCipheriv, createDecipheriv } from 'node:crypto';
import {
  buf2hex,
  encryptMessage,
  generateRandomBytes,
  getConfigWiFiPass,
  getMqttPayload,
  hexStringToByte,
  str2hex,
} from './ciphers';

describe('payload ciphers', () => {
  const key = '000102030405060708090a0b0c0d0e0f';

  /** What a device sends: zero padding, no more. */
  function envelope(text: string) {
    const iv = Buffer.alloc(16, 7);
    // Without automatic padding the cipher takes whole blocks only, hence the zero-filled buffer
    // below: a text of 18 bytes is stretched to 32.
    const cipher = createCipheriv('aes-128-cbc', Buffer.from(key, 'hex'), iv).setAutoPadding(false);
    const padded = Buffer.alloc(Math.ceil(text.length / 16) * 16);
    padded.write(text, 'latin1');
    return [
      Buffer.concat([cipher.update(padded), cipher.final()]).toString('base64'),
      iv.toString('base64'),
    ] as const;
  }

  it("opens a device's message and blanks its control characters", () => {
    // The line break and the tab each become a blank, and the zeros at the end are cut off rather
    // than blanked.
    expect(getMqttPayload(...envelope('{"relays":\n[1,\t0]}'), key)).toBe('{"relays": [1, 0]}');
  });

  it('gives null for what it cannot open, without a word of the key', () => {
    // The spy keeps the warning out of the test output and records it, so that its text can be
    // searched for the key.
    const warn = vi.spyOn(console, 'warn').mockReturnValue();
    expect([getMqttPayload('%%', 'AAAA', key), getMqttPayload('AAAA', 'AAAA', 'no hex')]).toEqual([
      null,
      null,
    ]);
    expect(JSON.stringify(warn.mock.calls)).not.toContain(key);
  });

  it('encrypts each frame with a fresh vector and a whole block of padding', () => {
    // Exactly 16 characters, because a message that fills its block gets a further block of
    // padding: 32 bytes in all.
    const message = '{"op":"lock", ..'.padEnd(16);
    const [first, second] = [encryptMessage(message, key), encryptMessage(message, key)];
    expect(first.iv).not.toBe(second.iv);
    expect(Buffer.from(first.enc_message, 'base64')).toHaveLength(32);

    const decipher = createDecipheriv(
      'aes-128-cbc',
      Buffer.from(key, 'hex'),
      Buffer.from(first.iv, 'base64'),
    );
    // The decipher strips the padding itself, so its result must equal the message with its
    // trailing blanks.
    expect(decipher.update(first.enc_message, 'base64', 'utf8') + decipher.final('utf8')).toBe(message);
  });

  // "abc" is "YWJj" in base64, which reversed gives "jJWY". Seven digits need four random bytes,
  // whose eight digits are cut to seven.
  it.each([
    ['text as hex', str2hex('abc'), '616263'],
    ['bytes as hex', buf2hex(Uint8Array.of(10, 255)), '0aff'],
    ['hex as bytes', [...hexStringToByte('0aff')], [10, 255]],
    ['nothing as bytes', [...hexStringToByte()], []],
    ['a Wi-Fi password', getConfigWiFiPass('abc'), 'jJWY'],
    ['random digits', /^[0-9a-f]{7}$/.test(generateRandomBytes(7)), true],
  ])('converts %s', (_, converted, expected) => expect(converted).toEqual(expected));

  it('refuses a Wi-Fi password that cannot be encoded', () => {
    // Cyrillic letters lie beyond code 255, where btoa throws.
    expect(() => getConfigWiFiPass('пароль')).toThrow();
  });
});

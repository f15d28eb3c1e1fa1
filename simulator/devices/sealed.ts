import { createCipheriv, randomBytes } from 'node:crypto';

/** The envelope in which some devices send their messages: zero-padded, as their chips do it. */
export function sealed(text: string, key: string): { payload: string; meta: string } {
  const bytes = Buffer.from(text);
  const padded = Buffer.concat([bytes, Buffer.alloc((16 - (bytes.length % 16)) % 16)]);
  const iv = randomBytes(16);
  const cipher = createCipheriv('aes-128-cbc', Buffer.from(key, 'hex'), iv).setAutoPadding(false);
  const payload = Buffer.concat([cipher.update(padded), cipher.final()]);
  return { payload: payload.toString('base64'), meta: iv.toString('base64') };
}

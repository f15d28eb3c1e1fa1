import { gcm } from '@noble/ciphers/aes.js';
import { bytesToUtf8, randomBytes, utf8ToBytes } from '@noble/ciphers/utils.js';
import { fromBase64, toBase64 } from '../../model/base64';
import { openKeyValueStorage } from '../../native/key-value';
import type { KeyValueStorage } from '../../native/key-value';
import { secureStorage } from '../../native/secure-storage';

const NONCE = 12;
/** Nonce, tag and a value of at least one character. */
const SEALED = /^[\da-z+/]{38,}={0,2}$/i;

/**
 * JSON values by key, encrypted at rest: they hold tokens, passwords and the secrets of devices. The key to them
 * lies in the phone's secure storage. Operations take effect in the order in which they were asked for.
 */
export class SealedStorage {
  private storage?: KeyValueStorage;
  private key!: Uint8Array;
  private last: Promise<unknown>;

  constructor(private readonly name: string) {
    this.last = this.open();
    // Who uses the storage is told; the opening alone has nobody to tell.
    this.last.catch(() => undefined);
  }

  keys = () => this.inTurn((storage) => storage.keys());

  get = (key: string): Promise<unknown> =>
    this.inTurn(async (storage) => {
      const stored = await storage.get(key);
      if (stored === undefined) return null;
      if (SEALED.test(stored)) return this.unseal(key, stored);
      // Left in the clear by an older version: from now on it is sealed too.
      await storage.set(key, this.seal(key, JSON.stringify(stored)));
      return stored;
    });

  set(key: string, value: unknown): Promise<void> {
    // Written as it is now: the caller may go on changing it.
    const text = JSON.stringify(value ?? null);
    return this.inTurn((storage) => storage.set(key, this.seal(key, text)));
  }

  remove = (key: string) => this.inTurn((storage) => storage.remove(key));

  private inTurn<T>(task: (storage: KeyValueStorage) => Promise<T>): Promise<T> {
    const turn = this.last.catch(() => undefined).then(async () => task(this.storage ?? (await this.open())));
    this.last = turn;
    return turn;
  }

  private async open() {
    const entry = `${this.name} key`;
    const { value } = await secureStorage.get({ key: entry });
    this.key = value ? fromBase64(value) : randomBytes(32);
    if (!value) await secureStorage.set({ key: entry, value: toBase64(this.key) });
    return (this.storage = await openKeyValueStorage(this.name));
  }

  // The entry's own key is sealed in, so that a value can't be passed off as another entry's.
  private seal(key: string, text: string): string {
    const nonce = randomBytes(NONCE);
    const sealed = gcm(this.key, nonce, utf8ToBytes(key)).encrypt(utf8ToBytes(text));
    const whole = new Uint8Array(NONCE + sealed.length);
    whole.set(nonce);
    whole.set(sealed, NONCE);
    return toBase64(whole);
  }

  /** Nothing when the phone has lost the key, as after a restored backup: then it's as good as never stored. */
  private unseal(key: string, text: string): unknown {
    const whole = fromBase64(text);
    try {
      const cipher = gcm(this.key, whole.subarray(0, NONCE), utf8ToBytes(key));
      return JSON.parse(bytesToUtf8(cipher.decrypt(whole.subarray(NONCE))));
    } catch {
      console.warn(`What was stored as ${key} can't be opened any more`);
      return null;
    }
  }
}

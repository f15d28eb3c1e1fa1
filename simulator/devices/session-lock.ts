import { createCipheriv, createDecipheriv, randomBytes } from 'node:crypto';
import { digest } from '../ids';
import { Refusal } from '../refusal';
import { Device } from './device';
import type { Report } from './device';

/** A phone's Bluetooth link to the lock, by the lines that go over it. */
export interface LockLink {
  phone: string;
  /** The phone has asked to be told what the lock says. */
  isHeard: boolean;
  /** Bytes that go at once. */
  mtu: number;
  say(line: string): void;
  lose(): void;
}

/** What the backend and the lock tell each other by way of the app, which can't read it. */
interface Sealed {
  bytes: string;
  iv: string;
}

const MOTOR = 400;
/** How long a session waits for the next command. */
const PATIENCE = 30_000;

/**
 * One of the maker's own locks, and what the backend knows of it. Both hold its factory key. The lock makes up half of
 * a session's key and has the app carry it, sealed, to the backend, which opens it for the app; the other half is the
 * app's own.
 *
 * It can be told to report `{ "mode": "configuration" }`; `{ "session": "end" }`; what it `says` next in place of its
 * own answer, a list of lines that are objects or any text; and `{ "greets": "last" }`, which turns its answers to a
 * combined start around.
 */
export default class SessionLock extends Device {
  static readonly models = ['LATCH_UNIT'];

  battery = 82;
  link?: LockLink;
  /** What its dongle opens it with. */
  offlineKey?: { dev: string; key: string };
  private sessionKey?: string;
  private commands = 0;

  private get factoryKey() {
    return Buffer.from(digest(`factory ${this.id}`).slice(0, 32), 'hex');
  }

  // The backend's side

  /** What it answers the app with at a step of a session. */
  relay(step: { action: string; bytes?: string; meta?: string; long?: boolean }): unknown {
    if (step.action !== 'ex_keys2') return this.seal(JSON.stringify(step));
    return ` ${this.open({ bytes: step.bytes ?? '', iv: step.meta ?? '' })}\n`;
  }

  // The lock's side

  /** Out of reach, it drops the link that it has. */
  override showOnline(isOnline = this.isOnline) {
    super.showOnline(isOnline);
    if (isOnline) return;
    this.link?.lose();
    this.link = undefined;
  }

  /** A lock speaks over its link; a configuration mode that it is told to be in it keeps to itself. */
  override report(message: Report = {}) {
    if (message['session'] === 'end') this.endSession();
  }

  /** What it can't make sense of it leaves unanswered. */
  async hearLine(line: string) {
    const commands = ++this.commands;
    await this.home.world.after(120 + this.delay);
    const told = this.state['says'] as (object | string)[] | undefined;
    this.state['says'] = undefined;
    const answers = told ?? (await this.answer(line).catch((error) => void console.error(error.message)));
    for (const answer of answers ?? []) this.say(answer);
    await this.home.world.after(PATIENCE);
    if (this.sessionKey && commands === this.commands) this.endSession();
  }

  private async answer(line: string): Promise<object[]> {
    let message: Partial<Sealed> & { e?: string; p?: string };
    try {
      message = JSON.parse(line);
    } catch {
      // Whoever sets the lock up asks with a line from the backend.
      return [{ cs: digest(`code ${this.id}`).slice(0, 16) }];
    }
    if (message.e === 's') return this.obey(message.p ?? '', message.iv ?? '');
    const { action, bytes = '' } = JSON.parse(this.open(message as Sealed));
    const greeting = { ss: 1, sid: randomBytes(4).toString('hex'), bt: this.battery };
    const isInConfiguration = this.state['mode'] === 'configuration';
    switch (action) {
      case 'start':
        return [isInConfiguration ? { ss: 0, m: '110' } : greeting];
      case 'ex_keys1':
        return [{ ss: 1, ...this.makeKey(bytes) }];
      case 'start_with_bytes':
        if (isInConfiguration) return [{ success: 0 }];
        const answers = [
          { ...greeting, c: 'SESS' },
          { ss: 1, c: 'KEYS_EXC', ...this.makeKey(bytes) },
        ];
        return this.state['greets'] === 'last' ? answers.reverse() : answers;
      default:
        this.endSession();
        return [];
    }
  }

  private async obey(payload: string, iv: string): Promise<object[]> {
    let command: { c: string; m?: string; m1?: SessionLock['offlineKey'] };
    try {
      command = JSON.parse(decrypt(payload, iv, Buffer.from(this.sessionKey ?? '', 'latin1')));
    } catch {
      this.endSession();
      return [];
    }
    switch (command.c) {
      case 'CFG':
        Object.assign(this.settings, JSON.parse(command.m ?? '{}'));
        return [{ ss: 'CFG_DONE' }];
      case 'LOCK':
      case 'UNLOCK':
        await this.home.world.after(MOTOR);
        return [{ ss: 1 }];
      case 'INIT_OFFLINE_PAIR':
        this.offlineKey = command.m1;
        return [{ ss: 1 }];
      default:
        throw new Refusal(501, `${this.name} doesn't understand ${command.c}`);
    }
  }

  private makeKey(appsHalf: string): Sealed {
    const ownHalf = randomBytes(4).toString('hex');
    this.sessionKey = appsHalf + ownHalf;
    return this.seal(ownHalf);
  }

  private endSession() {
    this.sessionKey = undefined;
    this.say({ session: 'end' });
  }

  private say(answer: object | string) {
    if (this.link?.isHeard) this.link.say(typeof answer === 'string' ? answer : JSON.stringify(answer));
  }

  private seal(text: string): Sealed {
    const iv = randomBytes(16);
    const cipher = createCipheriv('aes-128-cbc', this.factoryKey, iv);
    const bytes = Buffer.concat([cipher.update(text, 'utf8'), cipher.final()]);
    return { bytes: bytes.toString('base64'), iv: iv.toString('base64') };
  }

  private open({ bytes, iv }: Sealed): string {
    try {
      return decrypt(bytes, iv, this.factoryKey);
    } catch {
      throw new Refusal(400, `This is not from ${this.name}`);
    }
  }
}

function decrypt(text: string, iv: string, key: Buffer): string {
  const cipher = createDecipheriv('aes-128-cbc', key, Buffer.from(iv, 'base64'));
  return cipher.update(text, 'base64', 'utf8') + cipher.final('utf8');
}

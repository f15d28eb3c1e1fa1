import { inject } from '@angular/core';
import { DONGLE_FAILURES, PROTOCOL_ERRORS, failureOf } from '../../../model/bluetooth-failures';
import type { BluetoothFailure, FailureCode } from '../../../model/bluetooth-failures';
import { encryptMessage, generateRandomBytes, str2hex } from '../../../model/ciphers';
import { DataService } from '../../data/data.service';
import { BluetoothLink } from './link';

/** What a device may say in one line; `ss` is its yes or no. */
export interface DeviceLine {
  session?: 'end';
  ss?: 0 | 1 | 'CFG_DONE';
  c?: 'KEYS_EXC' | 'SESS';
  m?: string;
  sid?: string;
  /** Percent of battery left. */
  bt?: number;
  bytes?: string;
  iv?: string;
  success?: 0 | 1;
  cs?: string;
}

type Fail = (failure: FailureCode | BluetoothFailure) => void;

interface Exchange<T> {
  /** What it fails with when the line can't be sent, and when it can't be made. */
  notSent: FailureCode;
  notMade: FailureCode;
  hear(line: DeviceLine, ok: (answer: T) => void, fail: Fail): unknown;
  /** The device ended the session instead; without this the exchange stays unanswered. */
  ended?(ok: (answer: T) => void, fail: Fail): void;
  /** There is no session that could end. */
  isPlain?: boolean;
  /** What it fails with when the answer can't be read; without it such an answer is passed over. */
  unreadable?: FailureCode;
}

/**
 * The sessions that our own locks ask for. The backend talks with the lock and the app carries the lines; the key is
 * agreed on by all three, and commands travel under it. No part of a key is ever logged or stored.
 */
export class BluetoothSession extends BluetoothLink {
  protected readonly data = inject(DataService);

  /** Our part of the key, the same for all requests until the device ends the session. */
  private RANDOM_BYTES?: string;
  private SESSION_KEY?: string;
  /** What the device calls the session that it has started. */
  protected SESSION_ID?: string;
  /** Grows with each request for a key and each end of a session: older answers no longer count. */
  private keyRequest = 0;

  readonly protocolErrorCodes = PROTOCOL_ERRORS;

  /** What a lock's dongle reports, by its number. */
  get BLE_ONLINE_ERRORS(): Record<number, BluetoothFailure> {
    const rows = Object.entries(DONGLE_FAILURES);
    return Object.fromEntries(rows.map(([n, texts]) => [n, failureOf(`ED${n}`, texts, this.text)]));
  }

  /** Gives the battery level, when the device tells it. */
  async establishSession(id: string, device_id: string): Promise<number | undefined> {
    const msg = await this.relay({ action: 'start', device_id }, 'E205');
    return this.exchange(id, () => JSON.stringify(msg), {
      notSent: 'E203',
      notMade: 'E204',
      unreadable: 'E202',
      hear: ({ ss, sid, bt, m }, ok, fail) => {
        if (ss === 1 && sid) {
          this.SESSION_ID = sid;
          ok(bt || undefined);
        } else fail(ss === 0 && m === '110' ? 'E206' : 'E201');
      },
    });
  }

  /** Agrees on the key of the session that `establishSession` started. */
  async exchangeKeys(id: string, device_id: string): Promise<void> {
    const msg = await this.relay({ action: 'ex_keys1', bytes: this.randomBytes(), device_id }, 'E303');
    return this.exchange(id, () => JSON.stringify(msg), {
      notSent: 'E301',
      notMade: 'E302',
      hear: (line, ok, fail) => {
        if (line.ss === 1) this.agreeOnKey(line, device_id).then(ok, fail);
        if (line.success === 0) fail('E402');
      },
    });
  }

  /** Starts a session, a `long` one for pairing, with its key. Gives the device's greeting. */
  async establishSession2(id: string, device_id: string, long = false): Promise<DeviceLine> {
    const request = { action: 'start_with_bytes', device_id, long, bytes: this.randomBytes() };
    const msg = await this.relay(request, 'EP205');
    // The device sends its greeting and its part of the key in any order.
    const got: { key?: true; greeting?: DeviceLine } = {};
    return this.exchange(id, () => JSON.stringify(msg), {
      notSent: 'EP203',
      notMade: 'EP204',
      unreadable: 'EP401',
      hear: (line, ok, fail) => {
        const take = (part: typeof got) => {
          Object.assign(got, part);
          if (got.key && got.greeting) ok(got.greeting);
        };
        if (line.ss === 1 && line.c === 'KEYS_EXC') {
          this.agreeOnKey(line, device_id).then(
            () => take({ key: true }),
            () => fail('EP401'),
          );
        }
        if (line.ss === 1 && line.c === 'SESS' && line.sid) {
          this.SESSION_ID = line.sid;
          take({ greeting: line });
        } else if (line.success === 0) fail('EP401');
      },
      ended: (_, fail) => fail('EA001'),
    });
  }

  operateLock(isLocked: boolean, id: string): Promise<void> {
    return this.command(id, { c: isLocked ? 'LOCK' : 'UNLOCK', m: 'S_E' }, ({ ss, success }, ok, fail) =>
      ss === 0 || success === 0 ? fail('E303') : ok(),
    );
  }

  sendConfig(text: string, id: string): Promise<void> {
    return this.command(id, { c: 'CFG', m: text }, ({ ss }, ok) => ss === 'CFG_DONE' && ok());
  }

  /** Has the lock keep a new key for its dongle, and gives that key. */
  async sendOfflineKeyToDongle(id: string, dongle: string, staysConnected = false): Promise<string> {
    const key = str2hex(generateRandomBytes(16));
    const command = { c: 'INIT_OFFLINE_PAIR', m1: { dev: dongle, key } };
    await this.command<void>(id, command, ({ ss }, ok) => ss === 1 && ok());
    // The lock has the key, whatever becomes of the link.
    if (!staysConnected) await this.disconnectToDevice(id).catch(() => undefined);
    return key;
  }

  /** Reads the configuration code of a device that is being set up, with the request that the backend gave for it. */
  getCS(id: string, request: string): Promise<string> {
    return this.exchange(id, () => request, {
      notSent: 'E203',
      notMade: 'E904',
      hear: ({ cs }, ok, fail) => (cs ? ok(cs) : fail('E901')),
      isPlain: true,
    });
  }

  async endSession(id: string, device_id: string): Promise<void> {
    const msg = await this.relay({ action: 'end', device_id }, 'E503');
    await this.exchange<void>(id, () => JSON.stringify(msg), {
      notSent: 'E501',
      notMade: 'E502',
      hear: () => undefined,
      ended: (ok) => ok(),
    });
    await this.disconnectToDevice(id).catch(() => undefined);
  }

  clearSession() {
    this.RANDOM_BYTES = this.SESSION_KEY = this.SESSION_ID = undefined;
    this.keyRequest++;
  }

  private randomBytes = () => (this.RANDOM_BYTES ??= generateRandomBytes(8));

  /** Asks the backend for its part of a step, which may be a message that only the device can read. */
  private async relay(step: { action: string; [field: string]: unknown }, refused: FailureCode) {
    const reply = await this.data.ask.postLockSession(step);
    if (reply === undefined) throw { head: '', message: '', code: '', api_failed: true } as BluetoothFailure;
    if (reply?.status !== 1 || !reply.msg) throw this.failure(refused);
    return reply.msg;
  }

  /** Brings the device's part of the key to the backend, whose answer completes ours. */
  private async agreeOnKey({ bytes, iv }: DeviceLine, device_id: string): Promise<void> {
    const request = ++this.keyRequest;
    const random = this.randomBytes();
    const msg = await this.relay({ action: 'ex_keys2', bytes, meta: iv, device_id }, 'E401');
    if (request !== this.keyRequest) throw this.failure('EA001');
    this.SESSION_KEY = random + String(msg).trim();
  }

  private command<T>(id: string, command: object, hear: Exchange<T>['hear']): Promise<T> {
    const ended: Exchange<T>['ended'] = (_, fail) => fail('EA001');
    return this.exchange(id, () => this.secureFrame(command), {
      notSent: 'EA002',
      notMade: 'EA001',
      hear,
      ended,
    });
  }

  private secureFrame(command: object): string {
    if (!this.SESSION_KEY) throw new Error('The session has no key');
    const { enc_message: p, iv } = encryptMessage(JSON.stringify(command), str2hex(this.SESSION_KEY));
    return JSON.stringify({ e: 's', p, iv });
  }

  /** Sends a line and waits for the answer. Whatever comes later is heard too, until the next exchange. */
  private exchange<T>(id: string, make: () => string, exchange: Exchange<T>): Promise<T> {
    return new Promise((ok, reject) => {
      const fail: Fail = (failure) => reject(typeof failure === 'string' ? this.failure(failure) : failure);
      this.serialSubscriptionHandler = (text) => this.hearLine(text, exchange, ok, fail);
      let sending: Promise<void>;
      try {
        sending = this.writeOnSerial(make(), id, this.getServiceUUID(id), this.getCharateristicUUID(id));
      } catch {
        return fail(exchange.notMade);
      }
      sending.catch(() => fail(exchange.notSent));
    });
  }

  private hearLine<T>(text: string, exchange: Exchange<T>, ok: (answer: T) => void, fail: Fail) {
    let line: DeviceLine | null;
    try {
      line = text ? JSON.parse(text) : null;
    } catch {
      console.warn('A Bluetooth device sent an unreadable line');
      if (exchange.unreadable) fail(exchange.unreadable);
      return;
    }
    if (!line) return;
    if (line.session !== 'end' || exchange.isPlain) return void exchange.hear(line, ok, fail);
    this.clearSession();
    exchange.ended?.(ok, fail);
  }
}

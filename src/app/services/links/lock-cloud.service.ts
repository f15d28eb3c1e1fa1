import { Injectable, inject } from '@angular/core';
import { filter, firstValueFrom } from 'rxjs';
import { macIDToDeviceId } from '../../model/ids';
import { GATEWAY_INTENTS, READING_INTENTS, TT_API_INTENTS } from '../../model/tables/lock-vendor';
import { TT_LOCK_VM_LOG } from '../../model/tables/locks';
import { DataService } from '../data/data.service';
import type { RequestFailure } from '../data/http.service';
import { backOnline } from '../data/reading';
import type { RequestOptions } from '../data/requests';
import { LocalService } from '../local.service';
import { AlertService } from '../ui/alert.service';
import { ENDED } from '../ui/overlays';
import { LiveDevices } from './live-devices.service';

/** What the vendor's cloud knows of a lock. `lockData` holds the lock's keys: it is never logged or stored. */
export interface VendorLockRecord {
  lockMac: string;
  lockData: string;
  lockId: number;
}

/** New keys of a lock, and where it is registered. */
interface LockKeys {
  home_id?: string;
  UDid: string;
  lockData: string;
}

interface NewLock {
  home_id?: string;
  lockData: string;
  lockAlias: string;
  device_id: string;
}

export interface LockCloudFailure extends RequestFailure {
  /** The vendor's own number for what went wrong, such as -3002 for a gateway that is offline. */
  code?: number;
}

/** The cloud of the vendor whose locks and gateways the home may have. The backend passes everything on to it. */
@Injectable({ providedIn: 'root' })
export class LockCloudService {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly devices = inject(LiveDevices);
  private readonly local = inject(LocalService);
  /** By `qd_id`: the keys of locks that have new ones, until the cloud has them. In memory alone. */
  private readonly newKeys = new Map<string, LockKeys>();
  /** By `qd_id`: the latest upload of a lock's keys. */
  private readonly uploads = new Map<string, Promise<void>>();
  /** To what was asked last about a recording. */
  private lastAnswer = Promise.resolve(false);

  constructor() {
    backOnline(() => this.uploadNewKeys().catch(() => undefined));
  }

  /**
   * Has the cloud do something. `UDid` among the fields names the lock or gateway by its registration in the home.
   * No loader covers the screen unless asked for; a failure rejects with a `LockCloudFailure`.
   */
  ask<Reply = unknown>(
    intent: TT_API_INTENTS,
    fields: { UDid?: string; [field: string]: unknown } = {},
    options?: RequestOptions,
  ): Promise<Reply> {
    const send = GATEWAY_INTENTS.has(intent) ? this.data.postTongGatewayApi : this.data.postTongTongApi;
    const request = { intent, home_id: this.local.getCurrentHome(), ...fields };
    return new Promise((ok, err) =>
      send(
        request,
        (reply) => ok(reply as Reply),
        (failure) => err(withCode(failure)),
        { ...(READING_INTENTS.has(intent) && { isRepeatable: true }), ...options },
      ),
    );
  }

  /**
   * Has the cloud keep what a lock has taken in already. Unless the screen that began it is there to tell of a failure,
   * the user is asked before it is lost: the lock would go on opening to what no list shows.
   */
  record = <Reply>(
    intent: TT_API_INTENTS,
    fields: { UDid?: string; [field: string]: unknown },
    user: string | undefined,
    screen?: { isOpen: boolean },
  ): Promise<Reply> => this.insist(() => this.ask<Reply>(intent, fields, { silent: true }), user, screen);

  /** Nobody else may send this or give it up: it waits for its own user to sign in again. */
  private async insist<Reply>(
    send: () => Promise<Reply>,
    user: string | undefined,
    screen?: { isOpen: boolean },
  ): Promise<Reply> {
    const isHere = () => !!this.local.getToken() && this.local.getUser()._id === user;
    // Whoever signs in gets a list of devices.
    if (!isHere()) await firstValueFrom(this.devices.listed.pipe(filter(isHere)));
    const { session } = this.local;
    try {
      return await send();
    } catch (failure) {
      const isOver = session !== this.local.session;
      if (!isOver && (screen?.isOpen || !(await this.askToRetry(isHere)))) throw failure;
      return this.insist(send, user, screen);
    }
  }

  /** What fails at the same time is asked about one after the other: of two such questions only one would open. */
  private askToRetry(isHere: () => boolean): Promise<boolean> {
    const ask = async (): Promise<boolean> => {
      if (!isHere()) return true;
      const answer = await this.alerts.answerTo({
        title: 'LockCloudService.notRecorded',
        message: 'LockCloudService.notRecordedDesc',
        ok: 'common.retry',
      });
      // Neither a tap beside it gives anything up, nor the way into the offline mode, which closes all that is open.
      return answer === 'backdrop' || answer === ENDED ? ask() : answer === 'okay';
    };
    return (this.lastAnswer = this.lastAnswer.then(ask, ask));
  }

  /** A lock that was set up obeys only those who have its data. Its former keys open it no more. */
  addLock(lock: NewLock, user: string | undefined, screen: { isOpen: boolean }): Promise<void> {
    this.newKeys.delete(lock.device_id);
    return this.insist(() => this.register(lock), user, screen);
  }

  private async register(lock: NewLock): Promise<void> {
    try {
      await this.ask(TT_API_INTENTS.ADD_LOCK, { ...lock }, { silent: true });
    } catch (failure) {
      // Only the answer to an earlier attempt may have been lost: then the home has the lock, and refuses it.
      const isRefused = !!(failure as LockCloudFailure).status;
      if (!isRefused || !(await this.isAdded(lock))) throw failure;
    }
  }

  /** With other data it would be of an earlier time, and of no use. */
  private async isAdded({ home_id, device_id, lockData }: NewLock): Promise<boolean> {
    const locks = await this.locks({ silent: true }, home_id).catch(() => []);
    return lockAmong(locks, device_id)?.lockData === lockData;
  }

  /** A lock has given itself new keys: whoever doesn't have them can't reach it any more. */
  keepKeys(device: string, keys: LockKeys, user: string | undefined): Promise<void> {
    this.newKeys.set(device, keys);
    // The caller asks about a failure.
    return this.insist(() => this.uploadKeys(device), user, { isOpen: true });
  }

  /** Those of all locks in the user's homes, as far as the cloud doesn't have them yet. */
  private uploadNewKeys = () => {
    const { homes } = this.local.getUser();
    const isOurs = ({ home_id = '' }: LockKeys) => homes?.includes(home_id) !== false;
    const ours = [...this.newKeys].filter(([, keys]) => isOurs(keys));
    return Promise.all(ours.map(([device]) => this.uploadKeys(device)));
  };

  /** The same once more for the user whose keys weren't kept. */
  keepNewKeys = (user: string | undefined): Promise<unknown> =>
    this.insist(this.uploadNewKeys, user, { isOpen: true });

  /** Brings the cloud the newest keys of a lock, unless it has them: one upload at a time, or older ones might stay. */
  private uploadKeys(device: string): Promise<void> {
    const before = this.uploads.get(device)?.catch(() => undefined);
    const upload = Promise.resolve(before).then(async () => {
      const keys = this.newKeys.get(device);
      if (!keys) return;
      await this.ask(TT_API_INTENTS.UPDATELOCKDATA, { ...keys }, { silent: true });
      if (this.newKeys.get(device) === keys) this.newKeys.delete(device);
      this.log(TT_LOCK_VM_LOG.UPDATE_LOCK_DATA, device);
    });
    this.uploads.set(device, upload);
    return upload;
  }

  /** All locks of a home that the cloud has, with what opens them to the kit. */
  async locks(options?: RequestOptions, home_id = this.local.getCurrentHome()): Promise<VendorLockRecord[]> {
    // They may reach the cloud only after it has answered.
    const newKeys = new Map(this.newKeys);
    const reply = await this.ask<{ list?: VendorLockRecord[] } | null>(
      TT_API_INTENTS.LOCK_DETAILS,
      { home_id },
      options,
    );
    return (reply?.list ?? []).map((lock) => {
      const device = macIDToDeviceId(lock.lockMac);
      const keys = this.newKeys.get(device) ?? newKeys.get(device);
      if (!keys) return lock;
      this.uploadKeys(device).catch(() => undefined);
      return { ...lock, lockData: keys.lockData };
    });
  }

  /** The one with this `qd_id`; nothing when the cloud doesn't have it in this home. */
  async findLock(device: string, options?: RequestOptions): Promise<VendorLockRecord | undefined> {
    return lockAmong(await this.locks(options), device);
  }

  /** Writes into the home's log what happened at a lock. Nobody waits for it, and a failure is dropped. */
  log(event: TT_LOCK_VM_LOG, device: string) {
    this.data.postTTLockEvents({ event, qd_id: device }, undefined, undefined, {
      loader: false,
      keepOnlineStatus: true,
    });
  }

  /** The home's account with the vendor, for the kit alone. The user is told of a failure. */
  gatewayAccount(): Promise<{ uid: string; pass: string }> {
    return new Promise((ok, err) =>
      this.data.postTongUidApi({ home_id: this.local.getCurrentHome() }, ok, err),
    );
  }
}

export const lockAmong = (locks: readonly VendorLockRecord[], device: string) =>
  locks.find(({ lockMac }) => macIDToDeviceId(lockMac) === device);

function withCode(failure: RequestFailure): LockCloudFailure {
  const code = (failure.error as { code?: unknown } | null)?.code;
  return typeof code === 'number' ? { ...failure, code } : failure;
}

import { Injectable, inject } from '@angular/core';
import { macIDToDeviceId } from '../../model/ids';
import { GATEWAY_INTENTS, TT_API_INTENTS } from '../../model/tables/lock-vendor';
import type { TT_LOCK_VM_LOG } from '../../model/tables/locks';
import { DataService } from '../data/data.service';
import type { RequestFailure } from '../data/http.service';
import type { RequestOptions } from '../data/requests';
import { LocalService } from '../local.service';

/** What the vendor's cloud knows of a lock. `lockData` holds the lock's keys: it is never logged or stored. */
export interface VendorLockRecord {
  lockMac: string;
  lockData: string;
  lockId: number;
}

export interface LockCloudFailure extends RequestFailure {
  /** The vendor's own number for what went wrong, such as -3002 for a gateway that is offline. */
  code?: number;
}

/** The cloud of the vendor whose locks and gateways the home may have. The backend passes everything on to it. */
@Injectable({ providedIn: 'root' })
export class LockCloudService {
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);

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
        options,
      ),
    );
  }

  /** All locks of the home that the cloud has, with what opens them to the kit. */
  async locks(options?: RequestOptions): Promise<VendorLockRecord[]> {
    const reply = await this.ask<{ list?: VendorLockRecord[] } | null>(
      TT_API_INTENTS.LOCK_DETAILS,
      {},
      options,
    );
    return reply?.list ?? [];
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

import { Injectable, inject } from '@angular/core';
import { hmac } from '@noble/hashes/hmac.js';
import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import type { LanDevice } from '../../model/device';
import type { RequestFailure } from '../data/http.service';
import { LocalService } from '../local.service';

const TIME_OUT = 15_000;
const FORM = { 'Content-Type': 'application/x-www-form-urlencoded' };

/** Requests to devices on the local network: finds the address, signs, and waits no longer than 15 seconds. */
@Injectable({ providedIn: 'root' })
export class LocalHttp {
  private readonly local = inject(LocalService);

  getMe(device: LanDevice, path: string, parameters?: Record<string, string>) {
    const address = this.local.getLocalIp(device.wifi_local_name);
    if (!address) return notSent();
    const query = parameters ? `?${new URLSearchParams(parameters)}` : '';
    return ask(`http://${address}${path}${query}${this.attachMeta(path, device)}`);
  }

  ping(url: string, device?: LanDevice) {
    return ask(url + this.attachMeta(url, device), { headers: FORM });
  }

  /** `base` is for a device that answers elsewhere than at its address on the network. */
  postMe(device: LanDevice, path: string, body: string, base?: string) {
    const address = this.local.getLocalIp(device.wifi_local_name);
    if (!base && !address) return notSent();
    const url = (base ?? `http://${address}`) + path;
    return ask(url + this.attachMeta(url, device), { method: 'POST', headers: FORM, body });
  }

  /** The signature as the end of a query; none for a request without an API key. */
  attachMeta(url: string, device?: LanDevice): string {
    const apikey = /.*apikey[^&=]*=([^&=]*)/s.exec(url)?.[1];
    if (!apikey) return '';
    const [meta, meta1] = this.offlineQueryMeta(apikey, device);
    return `&meta=${meta}&meta1=${meta1}`;
  }

  /** The signature and the time it was made for; -1 twice for a device whose secret isn't known. */
  offlineQueryMeta(apikey: string, device: LanDevice = {}): [meta: string, meta1: string] {
    const { device_id, apiSecret } = device;
    // Who has no record at hand signs with what was last seen.
    if (device_id) this.local.setSecret(device_id, apiSecret);
    const secret = apiSecret || (device_id && this.local.getSecret(device_id));
    if (!secret) return ['-1', '-1'];
    const time = String(Date.now()).slice(2, -2);
    return [bytesToHex(hmac(sha256, utf8ToBytes(secret), utf8ToBytes(`${time},${apikey}`))), time];
  }
}

const notSent = (): Promise<never> => Promise.reject({ status: 0, error: {} } satisfies RequestFailure);

async function ask(url: string, request: RequestInit = {}): Promise<unknown> {
  let response: Response;
  let text: string;
  try {
    response = await fetch(url, { ...request, signal: AbortSignal.timeout(TIME_OUT) });
    text = await response.text();
  } catch {
    return notSent();
  }
  let body: unknown = text;
  try {
    body = JSON.parse(text);
  } catch {
    // Some answers of devices are plain text.
  }
  if (response.ok) return body;
  throw { status: response.status, error: body, _body: JSON.stringify(body), headers: response.headers };
}

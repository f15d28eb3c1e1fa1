import { Injectable, inject } from '@angular/core';
import { hmac } from '@noble/hashes/hmac.js';
import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import type { RequestFailure } from '../data/http.service';
import { LocalService } from '../local.service';

const TIME_OUT = 15_000;
const FORM = { 'Content-Type': 'application/x-www-form-urlencoded' };

/** Requests to devices on the local network: finds the address, signs, and waits no longer than 15 seconds. */
@Injectable({ providedIn: 'root' })
export class LocalHttp {
  private readonly local = inject(LocalService);

  getMe(
    name: string | undefined,
    path: string,
    parameters: Record<string, string> | undefined,
    device: string,
  ) {
    const address = this.local.getLocalIp(name);
    if (!address) return notSent();
    const query = parameters ? `?${new URLSearchParams(parameters)}` : '';
    return ask(`http://${address}${path}${query}${this.attachMeta(path, device)}`);
  }

  /** `unsigned` is for a device whose own Wi-Fi the phone has joined. */
  ping(url: string, device?: string, unsigned = false) {
    return ask(url + (unsigned ? '' : this.attachMeta(url, device)), { headers: FORM });
  }

  /** `isBase` says that `name` is a base URL already. */
  postMe(name: string | undefined, path: string, body: string, device?: string, isBase = false) {
    const address = isBase ? name : this.local.getLocalIp(name);
    if (!address) return notSent();
    const url = (isBase ? address : `http://${address}`) + path;
    return ask(url + this.attachMeta(url, device), { method: 'POST', headers: FORM, body });
  }

  /** The signature as the end of a query; none for a request without an API key. */
  attachMeta(url: string, device?: string): string {
    const apikey = /.*apikey[^&=]*=([^&=]*)/s.exec(url)?.[1];
    if (!apikey) return '';
    const [meta, meta1] = this.offlineQueryMeta(apikey, device);
    return `&meta=${meta}&meta1=${meta1}`;
  }

  /** The signature and the time it was made for; -1 twice for a device whose secret isn't known. */
  offlineQueryMeta(apikey: string, device?: string): [meta: string, meta1: string] {
    const secret = device && this.local.getSecret(device);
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

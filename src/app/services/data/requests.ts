import { inject } from '@angular/core';
import { delay } from '../../model/time';
import type { LoginReply, UserRecord } from '../../model/user';
import { EventsService } from '../events.service';
import { LocalService } from '../local.service';
import { PersistentStore } from '../store/persistent-store.service';
import type { StoredDocument } from '../store/persistent-store.service';
import { AlertService } from '../ui/alert.service';
import { LoaderService } from '../ui/loader.service';
import { ToastService } from '../ui/toast.service';
import { has } from './call-table';
import { errMessageHelper, failureAlert } from './failure-text';
import { HttpService } from './http.service';
import type { RequestFailure } from './http.service';

/** `source` is "server" for the fresh answer of a read that may also answer from the cache. */
export type Ok<Reply = unknown> = (reply: Reply, source?: 'server') => void;
export type Err = (failure: RequestFailure) => void;

export interface RequestOptions {
  /** Cover the screen while it runs; true when absent. */
  loader?: boolean;
  /** Show no alert: the caller alone hears of a failure. */
  silent?: boolean;
  /** A request that finds no network does not take the app offline. */
  keepOnlineStatus?: boolean;
  /** A refusal says nothing of the session: who gets one stays signed in. */
  isOrder?: boolean;
  /** Whether a POST may be sent again: it does the same when it arrives twice. */
  isRepeatable?: boolean;
  /** Whether an answer is what was asked for: any other is a failure. Absent where all are taken. */
  fits?: (reply: unknown) => boolean;
  /** An answer without content stands for an empty list. */
  isList?: boolean;
}

/** Whatever becomes of such a request, neither an alert nor the offline screen may cover what the user does. */
export const QUIETLY = { silent: true, keepOnlineStatus: true } satisfies RequestOptions;

export interface CachedReadOptions extends Pick<RequestOptions, 'isOrder' | 'silent' | 'keepOnlineStatus'> {
  /** Answer from the cache at once, and again when the server has answered. */
  cacheFirst?: boolean;
  /** Tells caches of one type apart, for instance by user. */
  prefix2?: string;
  /** An empty cache knows nothing: offline that is a failure, and no answer. */
  needsEntries?: boolean;
  /** Hears that the server has failed to answer, which the user was told already. */
  failed?: Err;
}

interface Request extends RequestOptions {
  verb: 'get' | 'post' | 'put';
  path: string;
  body?: unknown;
  ok: Ok<never>;
  err: Err;
}

/** A request with what it was sent under. */
interface Sent extends Request {
  session: number;
  token: string;
  /** Nobody answered it, but that says little of the network: others were answered meanwhile, or the phone just woke. */
  isOvertaken?: boolean;
}

/** The answer to a request whose session has ended: the user knows, and the answer is nobody's any more. */
export const SESSION_OVER: RequestFailure = { status: 401, error: {} };

/** Without an answer nobody knows whether the session has ended: it goes on. */
const isRefusal = ({ status }: RequestFailure) => status >= 400 && status < 500;

/** In ms, for how long a phone that has woken, or changes its network, may do without one, and how often it is tried. */
const SEARCHING = 3000;
const PAUSE = 500;

const ignore = () => undefined;

/** The backend has answered, but something else than what was asked for. */
const UNFIT: RequestFailure = { status: 200, error: undefined };

/** The app is offline, and nothing is kept that could answer. The user hears it from the caller alone. */
export const NOTHING_KEPT: RequestFailure = { status: 0, error: {} };

/**
 * The rules that every request to the backend follows: the loader, the way between online and offline, the alerts
 * for failures, the one token refresh that all expired requests wait for, and the cache that answers offline.
 */
export class Requests {
  protected readonly http = inject(HttpService);
  protected readonly local = inject(LocalService);
  protected readonly store = inject(PersistentStore);
  protected readonly events = inject(EventsService);
  protected readonly alerts = inject(AlertService);
  private readonly loader = inject(LoaderService);
  protected readonly toasts = inject(ToastService);

  private refreshing?: Promise<LoginReply>;
  private askingForHomes?: Promise<void>;
  /** Requests that found their token expired while it was being refreshed. */
  private waiting: Sent[] = [];
  /** Resolves when the user of a session that was refused has left it. */
  private left?: Promise<unknown>;
  /** Since when the phone may be looking for its network. */
  private searchesSince = -Infinity;

  constructor() {
    const search = () => (this.searchesSince = performance.now());
    this.events.subscribe('__resumed', search);
    this.events.subscribe('__nchanged', search);
  }

  getData<Reply>(path: string, ok: Ok<Reply>, err: Err = ignore, options: RequestOptions = {}) {
    void this.send({ verb: 'get', path, ok, err, ...options });
  }

  postData<Reply>(
    path: string,
    body: unknown,
    ok: Ok<Reply> = ignore,
    err: Err = ignore,
    options: RequestOptions = {},
  ) {
    void this.send({ verb: 'post', path, body, ok, err, ...options });
  }

  /** Shows the loader and never an alert. */
  putData<Reply>(path: string, body: unknown, ok: Ok<Reply> = ignore, err: Err = ignore) {
    void this.send({ verb: 'put', path, body, ok, err, silent: true });
  }

  ping = () => this.http.testInternet();

  getMeta(ok: Ok, err: Err = ignore) {
    this.http.getMeta().then(ok, err);
  }

  // The token refresh

  /** Refreshes the tokens; joins a refresh that is under way. */
  tryRelogin(ok: Ok<LoginReply> = ignore, err: Err = ignore) {
    this.refreshTokens().then(ok, err);
  }

  private refreshTokens(): Promise<LoginReply> {
    return (this.refreshing ??= this.postRelogin()
      .then((reply) => this.afterRelogin(reply))
      .catch((failure: RequestFailure) => {
        const isRefused = isRefusal(failure);
        if (isRefused && failure !== SESSION_OVER) this.endSession();
        for (const request of this.waiting.splice(0))
          if (isRefused) this.drop(request);
          else void this.fail(request, failure);
        throw failure;
      })
      .finally(() => (this.refreshing = undefined)));
  }

  private postRelogin(): Promise<LoginReply> {
    const refresh_token = this.local.getRefreshToken();
    if (!refresh_token) return Promise.reject({ status: 401, error: {} } satisfies RequestFailure);
    return new Promise((ok, err) =>
      this.postData('user/refresh_token', { refresh_token }, ok, err, { silent: true, fits: has('token') }),
    );
  }

  private async afterRelogin(reply: LoginReply): Promise<LoginReply> {
    // They serve on a phone that is full, too, for as long as the app is open.
    await Promise.allSettled([
      this.local.setToken(reply.token),
      this.local.setRefreshToken(reply.refresh_token),
    ]);
    // The tokens are good without it; who needs to know the user must look.
    if (reply.user) {
      this.local.setUser({ ...reply.user, homes: reply.user.homes ?? [] });
      this.local.setDefaultHome(reply.user.default_home);
    }
    this.events.publish('renewed');
    for (const request of this.waiting.splice(0)) void this.repeat(request);
    return reply;
  }

  /** From here on nobody is signed in; who listens clears the rest and shows the way back in. */
  private endSession() {
    void this.loader.dismiss();
    void this.local.forgetTokens();
    this.left = Promise.all(this.events.publish('relogin', false) ?? []);
  }

  // GET, POST and PUT

  private send(request: Request): Promise<void> {
    if (request.loader !== false) void this.loader.showLoading();
    return this.carry({ ...request, session: this.local.session, token: this.local.getToken() });
  }

  private async carry(request: Sent): Promise<void> {
    let reply: unknown;
    const start = performance.now();
    const hasLeft = navigator.onLine;
    try {
      reply = await this.transmit(request);
    } catch (error) {
      const failure = error as RequestFailure;
      // Nothing may be done twice.
      const canRepeat = request.isRepeatable ?? (request.verb === 'get' || !hasLeft);
      if (failure.status === 0 && this.isSearching && canRepeat) {
        await delay(PAUSE);
        if (!this.isOver(request)) return this.carry(request);
      }
      const isOvertaken = failure.status === 0 && (this.http.answeredAt > start || this.isEarly(request));
      return this.fail({ ...request, isOvertaken }, failure);
    }
    this.answer(request, reply);
  }

  private transmit({ verb, path, body }: Request): Promise<unknown> {
    if (verb === 'get') return this.http.getMe(path);
    return verb === 'post' ? this.http.postMe(path, body) : this.http.putMe(path, body);
  }

  private answer(request: Sent, reply: unknown) {
    if (this.isOver(request)) return this.drop(request);
    if (request.fits?.(reply) === false) return void this.fail(request, UNFIT);
    this.close(request);
    // Who reads hears the answer first; who changed something finds the app online again.
    if (request.verb === 'post') this.local.setInternetStatus('online');
    try {
      request.ok((request.isList ? (reply ?? []) : reply) as never);
    } finally {
      if (request.verb !== 'post') this.local.setInternetStatus('online');
    }
  }

  private async fail(request: Sent, failure: RequestFailure): Promise<void> {
    if (this.isOver(request)) return this.drop(request);
    const { status } = failure;
    const { isOvertaken } = request;
    const staysOnline = request.keepOnlineStatus || isOvertaken;
    if (status === 0 && !staysOnline && this.local.getInternetStatus() === 'online') {
      this.local.setInternetStatus('offline');
      if (request.verb !== 'put') this.events.publish('qevo_internet', 'offline');
    }
    if (this.refreshesFor(request, status)) return this.renew(request);
    if (status === 404 && this.isAboutHome(request)) {
      await (this.askingForHomes ??= this.askForHomes().finally(() => (this.askingForHomes = undefined)));
      if (this.isOver(request)) return this.drop(request);
    }
    this.close(request);
    // That the app is offline has a screen of its own. When it isn't, who waits for an answer or a device must hear of it.
    const isAwaited =
      request.loader !== false || (request.verb === 'post' && request.path.startsWith('deviceevents/'));
    const isUntold = status !== 0 || (isOvertaken && isAwaited);
    if (isUntold && !request.silent) void this.alerts.showAlert(...failureAlert(failure));
    request.err(failure);
  }

  /** Repeats the request with new tokens, after those that were already waiting for them. */
  private async renew(request: Sent): Promise<void> {
    // Nobody is signed in who could get any.
    if (!request.token && !this.local.getRefreshToken()) return this.drop(request);
    if (this.refreshing) return void this.waiting.push(request);
    const token = this.local.getToken();
    // They came while the request was under way.
    if (token !== request.token) return this.carry({ ...request, token });
    try {
      await this.refreshTokens();
    } catch (failure) {
      if (!isRefusal(failure as RequestFailure)) return this.fail(request, failure as RequestFailure);
      this.close(request);
      request.err(failure as RequestFailure);
      if (request.verb !== 'get' || failure === SESSION_OVER) return;
      // What is shown before closes with all else of the old session.
      await this.left;
      return this.alerts.showAlert('Oops', 'An unknown error occured, PLease restart the App.');
    }
    await this.repeat(request, () => {
      void this.toasts.bottomToast_Long('Sorry, Some error occured, Please Relogin.');
      this.endSession();
    });
  }

  /** What is refused with new tokens as well is refused; without a read its screen can't do. */
  private async repeat(request: Sent, readRefused: () => void = ignore): Promise<void> {
    let reply: unknown;
    try {
      reply = await this.transmit(request);
    } catch (error) {
      const failure = error as RequestFailure;
      if (this.isOver(request)) return this.drop(request);
      if (!this.refreshesFor(request, failure.status)) return this.fail(request, failure);
      this.close(request);
      if (request.verb === 'get' && !request.isOrder) readRefused();
      else if (!request.silent) {
        const { head, msg } = errMessageHelper(failure);
        void this.alerts.showAlert(head, msg);
      }
      return request.err(failure);
    }
    this.answer(request, reply);
  }

  /** Whether a refusal may be due to tokens that are past their time. */
  private refreshesFor({ verb, path }: Request, status: number): boolean {
    if (verb === 'put') return status === 401;
    if ((status !== 401 && status !== 403) || this.http.getExceptUrl().includes(path)) return false;
    return verb === 'get' || !['user/logout_v2', 'user/refresh_token'].includes(path);
  }

  /** The home that something was asked of may have been deleted. What can't be read changes nothing. */
  private async askForHomes(): Promise<void> {
    const user = (await this.http.getMe('users/me').catch(ignore)) as UserRecord | undefined;
    if (!user?.homes) return;
    this.local.setUser({ ...this.local.getUser(), homes: user.homes });
    this.local.setDefaultHome(user.default_home);
    this.events.publish('renewed');
  }

  private isAboutHome({ verb, path }: Request): boolean {
    const home = this.local.getCurrentHome();
    return verb === 'get' && !!home && path.includes(home);
  }

  /** Whether a phone that had a network may still find one. */
  private get isSearching() {
    return this.local.getInternetStatus() === 'online' && this.isAwakeFor(SEARCHING);
  }

  /** Whether a failure is no proof yet that there is no network. What screens read by themselves can wait longer. */
  private isEarly = ({ verb, loader }: Request) =>
    this.isAwakeFor(verb === 'get' && loader === false ? 2 * SEARCHING : SEARCHING);

  private isAwakeFor = (most: number) => performance.now() - this.searchesSince < most;

  private isOver = ({ session }: Sent) => session !== this.local.session;

  private drop(request: Sent) {
    this.close(request);
    request.err(SESSION_OVER);
  }

  private close({ loader }: Request) {
    if (loader !== false) void this.loader.dismiss();
  }

  // Reads that the cache can answer

  /**
   * Reads `path` + `id`. Online the server answers, and the cache before it when asked to; a failure there is told
   * by its alert alone. Offline the cache answers.
   */
  getDataFromDb<Reply>(
    path: string,
    id: string,
    type: string,
    ok: Ok<Reply>,
    err: Err = ignore,
    options: CachedReadOptions = {},
  ) {
    const { isOrder, silent, keepOnlineStatus } = options;
    const cache = options.prefix2 ? `${type}_${options.prefix2}` : type;
    const isOnline = this.local.getInternetStatus() === 'online';
    let isAnswered = false;
    if (isOnline) {
      this.getData<Reply>(
        path + encodeURIComponent(id),
        async (reply) => {
          const parts = cacheParts(cache, reply);
          // The remotes' readers wait for what was stored; all others get the answer at once.
          if (type !== 'remote_meta') {
            isAnswered = true;
            ok(reply, 'server');
          }
          for (const [name, documents] of parts) await this.postDataToDb(id, name, documents);
          if (type === 'remote_meta') ok(reply, 'server');
        },
        options.failed,
        { isOrder, silent, keepOnlineStatus, loader: false, fits: (reply) => isList(type, reply) },
      );
    }
    if (isOnline && !options.cacheFirst) return;
    this.readCache(id, cache).then(
      ({ reply, isEmpty }) => {
        if (isEmpty && options.needsEntries) return isOnline ? undefined : err(NOTHING_KEPT);
        if (!isOnline) ok(reply as Reply);
        // An empty list is an answer; an empty pair of list and map is none.
        else if (!isAnswered && (Array.isArray(reply) || !isEmpty)) ok(reply as Reply);
      },
      (failure) => (isOnline && type === 'switches' ? undefined : err(failure)),
    );
  }

  private async readCache(id: string, type: string): Promise<{ reply: unknown; isEmpty: boolean }> {
    const documents = ((await this.store.getADoc(type, id)) ?? []) as PlacedDocument[];
    documents.sort((one, other) => (one.place ?? 0) - (other.place ?? 0));
    for (const document of documents) delete document.place;
    const split = SPLIT_ANSWERS[type];
    if (!split) return { reply: documents, isEmpty: !documents.length };
    const [map] = (await this.store.getADoc(split.mapType, id)) ?? [];
    // The map was stored as one document: its key is no device.
    delete map?._id;
    return { reply: { [split.list]: documents, [split.map]: map }, isEmpty: !documents.length };
  }

  /** Replaces the cached documents of a type for an id. What is no list leaves the cache as it is. */
  async postDataToDb(id: string, type: string, data: unknown): Promise<void> {
    if (!Array.isArray(data)) return;
    // Copies: storing rewrites ids, and the screens hold these records.
    const documents: (PlacedDocument & { __v?: unknown; runn_hr?: unknown })[] = structuredClone(
      data.filter(Boolean),
    );
    for (const [place, document] of documents.entries()) {
      if (place) document.place = place;
      if (!('__v' in document)) continue;
      delete document.__v;
      delete document.runn_hr;
    }
    await this.store
      .replaceAll(type, id, documents)
      .catch((error) => console.warn(`${type} was not cached`, error));
  }
}

/** The store keeps documents by their keys; the user shall find them in the order of the answer. */
type PlacedDocument = StoredDocument & { place?: number };

/** Answers that hold a list and, in one piece, something more: each is cached under a type of its own. */
const SPLIT_ANSWERS: Record<string, { list: string; map: string; mapType: string }> = {
  switches: { list: 'switchAppliances', map: 'devicesInfo', mapType: 'switches_deviceMeta' },
  remote_meta: { list: 'appliances', map: 'devices', mapType: 'remote_meta2' },
  sboards: { list: 'rooms', map: 'other_devices', mapType: 'sboards_other' },
};

/** Whether an answer can take the place of what is kept. */
function isList(type: string, reply: unknown): boolean {
  // Of cameras "nothing" says that there are none.
  if (type === 'cams' && reply === null) return true;
  const split = SPLIT_ANSWERS[type];
  const list = split ? (reply as Record<string, unknown> | null)?.[split.list] : reply;
  return Array.isArray(list);
}

function cacheParts(type: string, reply: unknown): [type: string, documents: unknown][] {
  const split = SPLIT_ANSWERS[type];
  const answer = reply as Record<string, unknown>;
  return split
    ? [
        [type, answer[split.list]],
        [split.mapType, [answer[split.map]]],
      ]
    : [[type, reply]];
}

import { DestroyRef, ElementRef, inject } from '@angular/core';
import { dayText } from '../../model/time';
import { EventsService } from '../events.service';
import { NO_ANSWER } from './http.service';
import { QUIETLY } from './requests';
import type { Err, Ok, RequestOptions } from './requests';

/** What the backend keeps, as far as it could be read. Nobody may take "not read" for "there is nothing". */
export interface Reading<Reply> {
  readonly state: 'waiting' | 'failed' | 'there';
  /** What was read last; it stays when a later read fails. */
  readonly value?: Reply;
  load(options?: RequestOptions): void;
  /** Reads the answer to another question: what was there doesn't answer it. */
  restart(): void;
}

/** Runs each time the app is back online, and ends with its screen. */
export function backOnline(run: () => unknown) {
  const stop = inject(EventsService).subscribe(
    'qevo_internet',
    // The status is stored only after it was told.
    (status) => status === 'online' && setTimeout(run),
  );
  inject(DestroyRef).onDestroy(stop);
}

const quietlyOn = (event: '__resumed' | '__nchanged') => (run: (quietly: RequestOptions) => unknown) =>
  inject(DestroyRef).onDestroy(inject(EventsService).subscribe(event, () => void run(QUIETLY)));

/**
 * Runs each time the app comes back to the foreground, and ends with its screen. What it reads it reads by the options
 * that it is given: a phone that has just woken may still be looking for its network.
 */
export const onResume = quietlyOn('__resumed');

/**
 * The same each time the phone's network has changed. What a phone asked when it woke finds no network, or is cut off
 * by it, and nothing tells that the app is back online.
 */
export const onNetworkChange = quietlyOn('__nchanged');

type Read<Reply> = (ok: Ok<Reply>, err: Err, options?: RequestOptions) => unknown;

/** Reads at once, and again by itself when a read has failed and the app is back online. Ends with its screen. */
export function reading<Reply>(ask: Read<Reply>): Reading<Reply> {
  let latest = 0;
  const read: { -readonly [Key in keyof Reading<Reply>]: Reading<Reply>[Key] } = {
    state: 'waiting',
    load(options) {
      const run = ++latest;
      if (read.state === 'failed') read.state = 'waiting';
      ask(
        (value) => run === latest && Object.assign(read, { value, state: 'there' }),
        () => run === latest && read.state === 'waiting' && (read.state = 'failed'),
        options,
      );
    },
    restart() {
      Object.assign(read, { value: undefined, state: 'waiting' });
      read.load();
    },
  };
  let isOver = false;
  backOnline(() => !isOver && read.state === 'failed' && read.load());
  inject(DestroyRef).onDestroy(() => {
    isOver = true;
    latest++;
  });
  // A screen gets its inputs only after it was made.
  queueMicrotask(() => latest || read.load());
  return read;
}

/** The same for what holds for a day: what was read yesterday answers nothing any more. */
export function readingOfToday<Reply>(ask: Read<Reply>): Reading<Reply> {
  let day: string;
  const read = reading<Reply>((ok, err, options) => {
    const today = dayText(new Date());
    if (day !== today) Object.assign(read, { value: undefined, state: 'waiting' });
    day = today;
    return ask(ok, err, options);
  });
  onNetworkChange((quietly) => read.state !== 'there' && read.load(quietly));
  return read;
}

/** The same for what several awaited calls make together: nothing when one of them failed. */
export const readingOf = <Reply>(ask: (options?: RequestOptions) => Promise<Reply | undefined>) =>
  reading<Reply>(async (ok, err, options) => {
    const reply = await ask(options);
    if (reply === undefined) err(NO_ANSWER);
    else ok(reply);
  });

/** Reads them again each time the user comes back to the page, or to the app: somebody may have changed them. */
export function renewOnReturn(...readings: Reading<unknown>[]) {
  const { nativeElement: page } = inject<ElementRef<HTMLElement>>(ElementRef);
  const renew = (options: RequestOptions) => {
    // What is being read already would only begin anew.
    for (const read of readings) if (read.state !== 'waiting') read.load({ loader: false, ...options });
  };
  let isBack = false;
  page.addEventListener('ionViewWillEnter', () => {
    if (isBack) renew({ silent: true });
    isBack = true;
  });
  // Below another page it waits until it is shown. Who is in a modal above it goes on with what was read.
  onResume((quietly) => page.closest('.ion-page-hidden, [aria-hidden]') || renew(quietly));
}

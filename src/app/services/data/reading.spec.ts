import { TestBed } from '@angular/core/testing';
import { EventsService } from '../events.service';
import { reading, readingOfToday } from './reading';
import type { Reading } from './reading';
import type { Err, Ok } from './requests';

describe('reading', () => {
  let asked: { ok: Ok<string>; err: Err }[];
  let read: Reading<string>;
  const failure = { status: 500, error: {} } as never;
  const at = () => [read.state, read.value];

  beforeEach(async () => {
    vi.useFakeTimers();
    asked = [];
    read = TestBed.runInInjectionContext(() => reading<string>((ok, err) => asked.push({ ok, err })));
    await Promise.resolve();
  });
  afterEach(() => vi.useRealTimers());

  it('knows whether an answer is waited for, has failed or is there', () => {
    expect(at()).toEqual(['waiting', undefined]);
    asked[0].err(failure);
    expect(at()).toEqual(['failed', undefined]);
    read.load();
    expect(at()).toEqual(['waiting', undefined]);
    asked[1].ok('from the phone');
    asked[1].ok('from the backend');
    expect(at()).toEqual(['there', 'from the backend']);
    read.load();
    asked[2].err(failure);
    expect(at()).toEqual(['there', 'from the backend']);
  });

  it('takes no late answer for that to another question', () => {
    read.restart();
    asked[0].ok('yesterday');
    expect(at()).toEqual(['waiting', undefined]);
    asked[1].ok('today');
    expect(at()).toEqual(['there', 'today']);
  });

  it('forgets in the morning what it has read of today', () => {
    vi.setSystemTime('2026-12-24T23:50');
    const ask = (ok: Ok<string>, err: Err) => asked.push({ ok, err });
    read = TestBed.runInInjectionContext(() => readingOfToday(ask));
    read.load();
    asked[1].ok('9 units');
    read.load();
    expect(at()).toEqual(['there', '9 units']);
    vi.setSystemTime('2026-12-25T07:20');
    read.load();
    expect(at()).toEqual(['waiting', undefined]);
    // The network that the phone finds cuts off what was asked for without one.
    TestBed.inject(EventsService).publish('__nchanged', {});
    asked[3].err(failure);
    asked[4].ok('1 unit');
    expect(at()).toEqual(['there', '1 unit']);
  });

  it('reads again once the app is back online, but only what has failed, and only while its screen is there', () => {
    const events = TestBed.inject(EventsService);
    const comeBack = () => {
      events.publish('qevo_internet', 'online');
      vi.runAllTimers();
      return asked.length;
    };
    expect(comeBack()).toBe(1);
    asked[0].err(failure);
    expect(comeBack()).toBe(2);
    asked[1].err(failure);
    TestBed.resetTestingModule();
    expect(comeBack()).toBe(2);
  });
});

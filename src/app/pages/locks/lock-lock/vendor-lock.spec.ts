import { EnvironmentInjector, createEnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { TT_API_INTENTS } from '../../../model/tables/lock-vendor';
import { Platform } from '../../../native/platform';
import { EventsService } from '../../../services/events.service';
import { BLEService } from '../../../services/links/ble.service';
import { LockCloudService } from '../../../services/links/lock-cloud.service';
import { LocalService } from '../../../services/local.service';
import { LockRun } from './lock-run';
import { VendorLock } from './vendor-lock';

describe('how a lock of the vendor is said to stand', () => {
  /** How it stands, how long questions, commands and their answers take, and whether these get lost. */
  let door: {
    state: 0 | 1;
    asking: number;
    moving: number;
    answering: number;
    isLost?: boolean;
    trouble?: number;
  };
  const after = (ms: number) => new Promise((ok) => setTimeout(ok, ms));
  const ask = vi.fn(async (intent: number) => {
    if (intent === TT_API_INTENTS.LOCK_CURRENT_STATE) {
      const { state, trouble } = door;
      await after(door.asking);
      if (trouble) throw { status: 400, code: trouble };
      return { state };
    }
    const { moving, answering, isLost } = door;
    await after(moving);
    door.state = intent === TT_API_INTENTS.GATEWAY_UNLOCK ? 1 : 0;
    await after(answering);
    if (isLost) throw { status: 0 };
    return {};
  });
  let lock: VendorLock;

  beforeEach(() => {
    vi.useFakeTimers();
    ask.mockClear();
    door = { state: 0, asking: 100, moving: 500, answering: 0 };
    TestBed.configureTestingModule({
      providers: [
        LockRun,
        VendorLock,
        provideTranslateService(),
        { provide: BLEService, useValue: {} },
        { provide: NavigationService, useValue: { address: '/' } },
        { provide: LockCloudService, useValue: { ask, log: () => undefined } },
      ],
    });
    const known = { l1: { battery: 50, timestamp: Date.now() } };
    vi.spyOn(TestBed.inject(LocalService), 'getLockBatteryLevel').mockReturnValue(known as never);
    lock = TestBed.inject(VendorLock);
  });

  afterEach(() => vi.useRealTimers());

  const open = (page = lock) =>
    page.open({ _id: 'l1', qd_id: 'l1', device_name: 'Door' }, [
      { qd_id: 'g1', device_name: 'Hub' } as never,
    ]);

  it('comes from the last command, not from an answer that is older', async () => {
    door.asking = 2000;
    open();
    void lock.operate(false);
    await vi.advanceTimersByTimeAsync(3000);
    expect(lock.status).toBe('UNLOCKED');
  });

  it('is asked again when the answer to a command was lost, and unknown until then', async () => {
    open();
    await vi.advanceTimersByTimeAsync(200);
    expect(lock.status).toBe('LOCKED');
    door.isLost = true;
    void lock.operate(false);
    await vi.advanceTimersByTimeAsync(550);
    expect(lock.status).toBe(undefined);
    await vi.advanceTimersByTimeAsync(100);
    expect(lock.status).toBe('UNLOCKED');
  });

  it.each([
    ['answered', { answering: 5000 }, undefined, 'UNLOCKED'],
    ['carried out', { moving: 5000 }, undefined, 'LOCKED'],
    ['carried out without an answer', { moving: 5000, isLost: true }, undefined, 'LOCKED'],
    ['carried out, when the gateway has gone,', { moving: 5000 }, -3002, undefined],
  ])(
    'is asked when a command that was given up is %s after the next one',
    async (_, slow, trouble, status) => {
      open();
      const run = TestBed.inject(LockRun);
      const usual = door;
      door = { ...usual, ...slow };
      void lock.operate(true);
      await vi.advanceTimersByTimeAsync(1000);
      run.goBack();
      door = { ...usual, trouble };
      void lock.operate(false);
      await vi.advanceTimersByTimeAsync(600);
      expect([run.step, run.isLocking]).toEqual(['done', false]);
      await vi.advanceTimersByTimeAsync(5000);
      expect(lock.status).toBe(status);
      expect([run.step, run.isLocking]).toEqual(
        status ? ['done', status === 'LOCKED'] : ['success', undefined],
      );
    },
  );

  it('is asked when a command is over that was given on a page which has closed since', async () => {
    const former = createEnvironmentInjector([LockRun, VendorLock], TestBed.inject(EnvironmentInjector));
    open(former.get(VendorLock));
    door.moving = 5000;
    void former.get(VendorLock).operate(false);
    await vi.advanceTimersByTimeAsync(1000);
    former.destroy();
    open();
    await vi.advanceTimersByTimeAsync(1000);
    expect(lock.status).toBe('LOCKED');
    await vi.advanceTimersByTimeAsync(3200);
    expect(lock.status).toBe('UNLOCKED');
  });

  it.each([
    ['after a while', 30_000],
    ['when the phone wakes up', 200],
  ])('corrects what came of a command when somebody else has moved it: %s', async (when, ms) => {
    open();
    const run = TestBed.inject(LockRun);
    void lock.operate(false);
    await vi.advanceTimersByTimeAsync(1000);
    expect(run.step).toBe('done');
    door.state = 0;
    if (when.includes('wakes')) TestBed.inject(Platform).resumed.next();
    await vi.advanceTimersByTimeAsync(ms);
    expect([run.step, run.isLocking, lock.status]).toEqual(['done', true, 'LOCKED']);
  });

  it.each([
    ['with a gateway that has gone', 'after half a minute', [{}]],
    ['without a gateway', 'after half a minute', []],
    ['without a gateway', 'when the phone wakes up', []],
  ])('is not told by a command for long when it cannot be asked: %s, %s', async (_, when, gateways) => {
    lock.open({ _id: 'l1', qd_id: 'l1', device_name: 'Door' }, gateways as never);
    const run = TestBed.inject(LockRun);
    void lock.operate(true, false);
    await vi.advanceTimersByTimeAsync(1000);
    expect(run.step).toBe('done');
    door.trouble = -3002;
    if (when.includes('wakes')) TestBed.inject(EventsService).publish('__resumed');
    else await vi.advanceTimersByTimeAsync(30_000);
    expect([run.step, run.isLocking]).toEqual(['success', undefined]);
  });

  it('is said for half a minute, and no longer when nobody tells it anew', async () => {
    open();
    await vi.advanceTimersByTimeAsync(200);
    door.asking = 40_000;
    await vi.advanceTimersByTimeAsync(29_000);
    expect(lock.status).toBe('LOCKED');
    await vi.advanceTimersByTimeAsync(1000);
    expect(lock.status).toBe(undefined);
  });

  it('is asked for again after a failure, and a gateway that is back takes the commands again', async () => {
    door.trouble = -3002;
    open();
    await vi.advanceTimersByTimeAsync(200);
    expect([lock.trouble, lock.usesGateway]).toEqual([expect.stringContaining('TTLO102'), false]);
    door.trouble = undefined;
    await vi.advanceTimersByTimeAsync(30_000);
    expect([lock.trouble, lock.usesGateway, lock.status]).toEqual([undefined, true, 'LOCKED']);
  });

  it('is asked for again soon by a phone that has yet to find its network', async () => {
    ask.mockRejectedValueOnce({ status: 0 });
    open();
    await vi.advanceTimersByTimeAsync(3200);
    expect(lock.status).toBe('LOCKED');
  });

  it.each([
    [true, -3003],
    [false, -3002],
  ])('leaves the choice of Bluetooth to who has made it: %s', async (isBluetooth, trouble) => {
    open();
    lock.prefersBluetooth = isBluetooth;
    door.trouble = trouble;
    await vi.advanceTimersByTimeAsync(60_000);
    expect(lock.prefersBluetooth).toBe(isBluetooth);
  });

  it('follows a lock that locks itself, for as long as the screen is open', async () => {
    open();
    void lock.operate(false);
    await vi.advanceTimersByTimeAsync(1000);
    door.state = 0;
    await vi.advanceTimersByTimeAsync(30_000);
    expect(lock.status).toBe('LOCKED');
    TestBed.resetTestingModule();
    ask.mockClear();
    await vi.advanceTimersByTimeAsync(120_000);
    expect(ask).not.toHaveBeenCalled();
  });
});

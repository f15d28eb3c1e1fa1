import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { DataService } from '../../../services/data/data.service';
import { EventsService } from '../../../services/events.service';
import { BLEService } from '../../../services/links/ble.service';
import { LiveDevices } from '../../../services/links/live-devices.service';
import type { FollowedMessage } from '../../../services/links/live-devices.service';
import { MqttService } from '../../../services/links/mqtt.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { LockRun } from './lock-run';
import { OwnLock } from './own-lock';

const FOB = { _id: 'f1', qd_id: 'fob', device_name: 'Dongle' };
const LOCK = { _id: 'l1', qd_id: 'c4d36a000067', device_name: 'Gate', paired_ud: FOB };

describe('one of our own locks', () => {
  /** How long each part takes, in ms. */
  let takes: { connection: number; session: number; lock: number };
  const after = <T>(ms: number, value?: T) => new Promise<T>((ok) => setTimeout(() => ok(value as T), ms));
  const ble = {
    establishConnection: () => after(takes.connection, { mac_id: 'link' }),
    establishSession2: vi.fn((): Promise<object> => after(takes.session, { bt: 140 })),
    operateLock: vi.fn(() => after(takes.lock)),
    checkBluetoothAvailability: vi.fn(),
    disconnectToDevice: vi.fn(async () => undefined),
    BLE_ONLINE_ERRORS: { 103: { code: 'ED103' } },
  };
  const alerts = { confirm: vi.fn() };
  const data = {
    postOperateLockWithDongle: vi.fn((_: object, ok: () => void, _unreachable: () => void) => ok()),
  };
  let hear: (message: Partial<FollowedMessage>) => void;
  let run: LockRun;
  let lock: OwnLock;

  beforeEach(() => {
    vi.useFakeTimers();
    vi.clearAllMocks();
    takes = { connection: 1000, session: 1000, lock: 500 };
    TestBed.configureTestingModule({
      providers: [
        LockRun,
        OwnLock,
        provideTranslateService(),
        { provide: AlertService, useValue: alerts },
        { provide: BLEService, useValue: ble },
        { provide: DataService, useValue: data },
        {
          provide: LiveDevices,
          useValue: { follow: (_: string, tell: typeof hear) => ((hear = tell), vi.fn()) },
        },
        { provide: NavigationService, useValue: { address: '/' } },
        { provide: MqttService, useValue: { unsafePublish: () => undefined } },
      ],
    });
    run = TestBed.inject(LockRun);
    lock = TestBed.inject(OwnLock);
    lock.open(LOCK, 'C4:D3:6A:00:00:67');
  });

  afterEach(() => vi.useRealTimers());

  const report = (val: string) => hear({ status: 1, ev: { name: 'LOCK_OP', val } });

  it.each([
    ['the link', { connection: 15_000 }, 10_000, 'ET001', 0],
    ['the session', { session: 60_000 }, 30_000, 'ET003', 0],
    ['the lock', { lock: 60_000 }, 40_000, 'ET004', 1],
  ])('gives up on %s in time, and moves nothing later', async (_, slow, ms, code, moves) => {
    Object.assign(takes, slow);
    lock.operate(false);
    await vi.advanceTimersByTimeAsync(ms - 1);
    expect(run.isWorking).toBe(true);
    await vi.advanceTimersByTimeAsync(60_000);
    expect(run).toMatchObject({ step: 'failed', failure: { code } });
    expect(ble.operateLock).toHaveBeenCalledTimes(moves);
  });

  it('is left alone by a run whose screen was left before the command went out', async () => {
    lock.operate(false);
    await vi.advanceTimersByTimeAsync(1500);
    TestBed.resetTestingModule();
    await vi.advanceTimersByTimeAsync(60_000);
    expect(ble.operateLock).not.toHaveBeenCalled();
    expect(ble.disconnectToDevice).toHaveBeenCalledWith('link');
  });

  it('asks nobody who has left what to do without its dongle', async () => {
    data.postOperateLockWithDongle.mockImplementationOnce((_, __, unreachable) =>
      setTimeout(unreachable, 6000),
    );
    hear({ status: 1 });
    lock.operate(false);
    TestBed.resetTestingModule();
    await vi.advanceTimersByTimeAsync(60_000);
    expect(alerts.confirm).not.toHaveBeenCalled();
  });

  it('tells of its battery, and takes no report of the dongle for its own', async () => {
    lock.operate(true);
    await vi.advanceTimersByTimeAsync(1500);
    report('1');
    expect(run.step).toBe('tunnel');
    await vi.advanceTimersByTimeAsync(1500);
    expect(run).toMatchObject({ step: 'done', isLocking: true, battery: 100 });
  });

  it.each([
    ['online', 'ready'],
    ['offline', 'failed'],
  ])('tells of a backend that fails it, unless the user knows: %s', async (internet, step) => {
    vi.spyOn(TestBed.inject(LocalService), 'getInternetStatus').mockReturnValue(internet as 'online');
    ble.establishSession2.mockRejectedValueOnce({ api_failed: true });
    lock.operate(false);
    await vi.advanceTimersByTimeAsync(1500);
    expect(run.step).toBe(step);
  });

  it('fails when its link is lost on the way', async () => {
    lock.operate(true);
    await vi.advanceTimersByTimeAsync(1500);
    TestBed.inject(EventsService).publish('_ble_disconnection', { mac_id: 'link' });
    expect(run.failure?.code).toBe('E303');
    await vi.advanceTimersByTimeAsync(60_000);
    expect(ble.operateLock).not.toHaveBeenCalled();
  });

  it.each([
    ['1', 'done', undefined],
    ['0;103;Slow', 'failed', 'ED103'],
    ['0;999', 'failed', 'ED200'],
    ['0', 'failed', 'ED200'],
  ])('is worked by its dongle, whose word counts: %s', async (val, step, code) => {
    hear({ status: 3 });
    lock.operate(false);
    expect(run.step).toBe('sending');
    report(val);
    expect(run.step).toBe(step);
    expect(run.failure?.code).toBe(code);
    await vi.advanceTimersByTimeAsync(25_000);
    expect(run.step).toBe(step);
  });

  it('hears a late dongle, and claims nothing of what others did with it', async () => {
    hear({ status: 1 });
    lock.operate(false);
    await vi.advanceTimersByTimeAsync(20_000);
    expect(run.failure?.code).toBe('ETD001');
    report('1');
    expect(run).toMatchObject({ step: 'done', isLocking: false });
    report('1');
    expect(run).toMatchObject({ step: 'success', isLocking: undefined });

    lock.operate(false);
    await vi.advanceTimersByTimeAsync(60_000);
    report('1');
    expect(run).toMatchObject({ step: 'success', isLocking: undefined });
  });

  it("doesn't say which of two orders the dongle has carried out, which it may do in any order", () => {
    hear({ status: 1 });
    lock.operate(false);
    run.goBack();
    lock.operate(true);
    report('1');
    expect(run).toMatchObject({ step: 'success', isLocking: undefined });
    run.goBack();
    report('1');
    expect(run).toMatchObject({ step: 'success', isLocking: undefined });

    lock.operate(true);
    report('1');
    expect(run).toMatchObject({ step: 'done', isLocking: true });
  });

  it('goes over to Bluetooth when the dongle goes, and asks for it once', () => {
    hear({ status: 1 });
    expect([lock.isOnline, lock.usesDongle]).toEqual([true, true]);
    hear({ status: 2 });
    hear({ status: 2 });
    expect([lock.isOnline, lock.usesDongle]).toEqual([false, false]);
    expect(ble.checkBluetoothAvailability).toHaveBeenCalledTimes(1);
  });
});

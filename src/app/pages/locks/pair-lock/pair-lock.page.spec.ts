import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { deviceIDToMacID } from '../../../model/ids';
import { DataService } from '../../../services/data/data.service';
import { BLEService } from '../../../services/links/ble.service';
import { LiveDevices } from '../../../services/links/live-devices.service';
import { MqttService } from '../../../services/links/mqtt.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import PairLockPage from './pair-lock.page';

const LOCK = { _id: 'l1', qd_id: 'c4d36a000067' };
const fob = { _id: 'f1', qd_id: 'fob', device_info: { dev_type: 'LATCH_FOB', device_id2: 'second' } };
const kettle = { _id: 'k1', qd_id: 'kettle', device_info: { dev_type: 'KETTLE' } };

describe('pairing a lock with a dongle', () => {
  /** How long each step takes, in ms. */
  let takes: { connection: number; session: number; lock: number; backend: number };
  const after = <T>(ms: number, value: T) => new Promise<T>((ok) => setTimeout(() => ok(value), ms));

  const ble = {
    establishConnection: vi.fn(() => after(takes.connection, { mac_id: 'link' })),
    establishSession2: vi.fn(() => after(takes.session, {})),
    sendOfflineKeyToDongle: vi.fn(() => after(takes.lock, 'k')),
    disconnectToDevice: vi.fn(async () => undefined),
  };
  const data = {
    getSboards: (_: string, __: string, ok: (devices: object) => void) =>
      ok({ rooms: [{ devices: [kettle, fob] }], other_devices: [] }),
    ask: { postSendOfflineKey: vi.fn((_: object) => after(takes.backend, null)) },
    quietly: { postPairedUDforADevice: vi.fn(async (_: object) => null) },
  };
  const mqtt = { whatsMyStatus: vi.fn(), unsafePublish: vi.fn() };
  const alerts = { tell: vi.fn() };
  /** What hears each device. */
  const hearers = new Map<string, (message: object) => void>();
  const follow = (id: string, hear: () => void) => {
    hearers.set(id, hear);
    return () => hearers.delete(id);
  };

  beforeEach(() => {
    vi.useFakeTimers();
    vi.clearAllMocks();
    takes = { connection: 1000, session: 1000, lock: 500, backend: 500 };
    mqtt.whatsMyStatus.mockReturnValue(true);
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        { provide: AlertService, useValue: alerts },
        { provide: BLEService, useValue: ble },
        { provide: DataService, useValue: data },
        { provide: ElementRef, useValue: new ElementRef(document.createElement('div')) },
        { provide: LiveDevices, useValue: { follow } },
        { provide: LocalService, useValue: { getCurrentHome: () => 'h1' } },
        { provide: MqttService, useValue: mqtt },
        { provide: NavigationService, useValue: { given: () => ({ lock_obj: LOCK }) } },
      ],
    });
  });

  afterEach(() => vi.useRealTimers());

  /** The user picks the only dongle and goes on. */
  async function start() {
    const page = TestBed.runInInjectionContext(() => new PairLockPage());
    const seen = page as unknown as {
      step: string;
      dongles: { value?: object[] };
      dongle: object;
      isTesting: boolean;
      failure?: object;
      test: () => void;
      goBack: () => void;
    };
    await vi.advanceTimersByTimeAsync(0);
    expect(seen.dongles.value).toEqual([fob]);
    seen.dongle = fob;
    seen.test();
    return { page, seen };
  }

  const report = (message: object, device_id = 'fob') => hearers.get(device_id)?.({ status: 1, ...message });
  const reportKey = (val: unknown, device?: string) => report({ ev: { name: 'LOCK_PR', val } }, device);

  const NOT_PAIRED = ['PairLockPage.couldNotPair', 'common.someErrorOccurred'];
  const UNKNOWN = 'PairLockPage.unknownError';

  it.each([
    ['1', undefined],
    [1, undefined],
    ['0;106;', ['OFFLINE KEY DOES NOT EXIST', UNKNOWN]],
    ['0;104;Lock is away', ['TIMED OUT', 'Lock is away']],
    ['0;999;Whatever', NOT_PAIRED],
    ['0', ['UNKNOWN', UNKNOWN]],
  ])('takes the word of the dongle for it: %j', async (val, failure) => {
    const { seen } = await start();
    await vi.advanceTimersByTimeAsync(4100);
    // Before the backend has answered, and after another dongle.
    reportKey('0;101;', 'other');
    reportKey(val);
    expect(seen.step).toBe('pairing');
    await vi.advanceTimersByTimeAsync(400);
    expect(seen.step).toBe(failure ? 'failed' : 'done');
    if (failure) expect(seen.failure).toEqual({ head: failure[0], message: failure[1], code: 'EP30X' });
    expect(ble.establishConnection).toHaveBeenCalledWith(deviceIDToMacID(LOCK.qd_id));
    expect(ble.sendOfflineKeyToDongle).toHaveBeenCalledWith('link', 'second');
    expect(data.ask.postSendOfflineKey.mock.calls[0][0]).toEqual({
      device: LOCK.qd_id,
      dongle: 'fob',
      key: 'k',
    });
    const pairs = data.quietly.postPairedUDforADevice.mock.calls.map(([pair]) => pair);
    expect(pairs).toEqual(failure ? [] : [{ device: 'l1', paired_ud: 'f1' }]);
  });

  it.each([
    ['the link', { connection: 12_000 }, 10_000, 'ET002'],
    ['the session', { connection: 9000, session: 17_000 }, 25_000, 'ET003'],
    ['the lock', { lock: 60_000 }, 35_000, 'ET004'],
    ['the dongle', {}, 45_000, 'ET005'],
  ])('gives up on %s in time, whatever comes later', async (_, slow, ms, code) => {
    Object.assign(takes, slow);
    const { seen } = await start();
    await vi.advanceTimersByTimeAsync(ms - 1);
    expect(seen.step).not.toBe('failed');
    await vi.advanceTimersByTimeAsync(1);
    expect(seen.failure).toMatchObject({ head: 'PairLockPage.tooLong', code });
    await vi.advanceTimersByTimeAsync(60_000);
    reportKey('1');
    await vi.advanceTimersByTimeAsync(1);
    expect(seen.step).toBe('failed');
    expect(data.quietly.postPairedUDforADevice).not.toHaveBeenCalled();
  });

  it('waits 20 s for a dongle that was not heard of, and starts nothing once it gave up or was left', async () => {
    mqtt.whatsMyStatus.mockReturnValue(false);
    const { page, seen } = await start();
    await vi.advanceTimersByTimeAsync(20_000);
    expect(alerts.tell).toHaveBeenCalledTimes(1);
    report({});
    seen.test();
    page.ionViewWillLeave();
    report({});
    expect(ble.establishConnection).not.toHaveBeenCalled();

    seen.test();
    report({});
    expect(seen.step).toBe('connecting');
    page.ionViewWillLeave();
    await vi.advanceTimersByTimeAsync(60_000);
    expect(ble.establishSession2).not.toHaveBeenCalled();
    expect(alerts.tell).toHaveBeenCalledTimes(1);
  });
});

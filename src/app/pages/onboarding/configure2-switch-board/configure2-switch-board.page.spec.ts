import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import type { DeviceStatus } from '../../../model/device';
import type { DeviceInSetup } from '../../../model/device-setup';
import { EventsService } from '../../../services/events.service';
import { BLEService } from '../../../services/links/ble.service';
import { CONNECT_TO_BROKER, MqttService } from '../../../services/links/mqtt.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { LoaderService } from '../../../services/ui/loader.service';
import Configure2SwitchBoardPage from './configure2-switch-board.page';

const VILLA = { ssid: 'Villa', rssi: -40 };

describe('giving a device the home’s Wi-Fi', () => {
  let backendStatus: number;
  let requests: string[];
  const broker = { subscribe: vi.fn(), publish: vi.fn(), end: vi.fn() };
  const connect = (_home: string, _password: string, { connected }: { connected: () => void }) => {
    connected();
    return broker;
  };
  /** A user who agrees to everything. */
  const alerts = {
    tell: vi.fn(async () => undefined),
    ask: async () => ({ pswd: 'lamps' }),
    confirm: async () => true,
  };

  const answer = (path: string) => {
    if (path.includes('userdevices/updatecs')) return new Response('{}', { status: backendStatus });
    if (path.includes('/ping')) return Response.json({ device: 'GANG4_BOX', deviceId: 'd1', cv: 2 });
    if (path.includes('/scan')) return Response.json({ networks: [VILLA] });
    return Response.json({ cs: 'proof', pwr: 7 });
  };

  beforeEach(() => {
    vi.useFakeTimers();
    vi.clearAllMocks();
    [backendStatus, requests] = [200, []];
    vi.stubGlobal('fetch', async (url: string) => {
      requests.push(url);
      return answer(url);
    });
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        { provide: AlertService, useValue: alerts },
        { provide: BLEService, useValue: {} },
        { provide: CONNECT_TO_BROKER, useValue: connect },
        { provide: LoaderService, useValue: { showLoading: vi.fn(), dismiss: vi.fn() } },
        { provide: NavigationService, useValue: { address: '' } },
      ],
    });
    TestBed.inject(LocalService).setInternetStatus('online');
    TestBed.inject(LocalService).setCurrentHome('h1');
    TestBed.inject(MqttService).connect('h1', 'password');
  });

  afterEach(() => vi.useRealTimers());

  async function open(details: Partial<DeviceInSetup>, isNew = true) {
    const page = TestBed.runInInjectionContext(() => new Configure2SwitchBoardPage());
    page.device_details = { wifi_hot_name: 'own-d1', type_name: 'GANG4_BOX', ...details };
    if (isNew) page.create_device_payload = { device: '', device_pin: '' };
    page.ngOnInit();
    await vi.advanceTimersByTimeAsync(100);
    return page;
  }

  /** Up to the moment when the device has its configuration. */
  async function configure(details: Partial<DeviceInSetup>, isNew = true) {
    const page = await open(details, isNew);
    const seen = page as unknown as {
      choose: (network: object) => Promise<void>;
      progress2: number;
      retry_enabled: boolean;
      retryMQTT: () => void;
    };
    void seen.choose(VILLA);
    await vi.waitFor(() => expect(seen.progress2).toBe(75));
    return { page, seen };
  }

  const report = (device_id: string, status: DeviceStatus) =>
    TestBed.inject(EventsService).publish('_mqt', { device_id, status });

  it('gives up after a retry, and still takes a late report for success', async () => {
    const { page, seen } = await configure({});
    report('d1', 2);
    report('d2', 1);
    await vi.advanceTimersByTimeAsync(92_000);
    expect(seen.progress2).toBe(75);
    expect(broker.publish).toHaveBeenCalledWith('QU/d1/h1/ping/set', 'a', expect.anything());
    await vi.advanceTimersByTimeAsync(1500);
    expect([seen.progress2, seen.retry_enabled]).toEqual([-100, true]);

    seen.retryMQTT();
    expect([seen.progress2, seen.retry_enabled]).toEqual([75, false]);
    await vi.advanceTimersByTimeAsync(30_500);
    expect([seen.progress2, seen.retry_enabled]).toEqual([-100, false]);

    report('d1', 3);
    expect(seen.progress2).toBe(100);
    expect(page.create_device_payload).toMatchObject({ device: 'd1', enc: 'proof', pwr: 7 });
    await vi.advanceTimersByTimeAsync(200_000);
    expect(seen.progress2).toBe(100);
  });

  it('stays failed when the backend did not take the new proof of a registered device', async () => {
    backendStatus = 500;
    const { seen } = await configure({ apikey: 'key', apiSecret: 'secret', device_id: 'd1' }, false);
    expect(requests.filter((url) => /config\?apikey=key&meta=\w{64}&/.test(url))).toHaveLength(2);
    report('d1', 1);
    await vi.advanceTimersByTimeAsync(100);
    expect(seen.progress2).toBe(-75);
    report('d1', 1);
    expect(seen.progress2).toBe(-75);
  });

  it('hears a model that reports on topics of its own', async () => {
    await configure({ type_details: { subscription_topic: 'EM/DEVICE_ID/a,EM/DEVICE_ID/b' } as never });
    await vi.advanceTimersByTimeAsync(3000);
    expect(broker.subscribe.mock.calls.flat()).toEqual(['EM/d1/a', 'EM/d1/b']);
  });

  it.each([
    ['the id that the user gave', { user_given_device_id: 'd2' }, true],
    ['the registered device', { device_id: 'd2', apikey: 'key' }, false],
  ])('sets up no device but %s', async (_, details, isNew) => {
    await open(details, isNew);
    expect(alerts.tell).toHaveBeenCalledOnce();
    expect(requests.filter((url) => !url.includes('/ping'))).toEqual([]);
  });
});

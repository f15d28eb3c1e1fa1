import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { TestPhone } from '../../../../test/phone';
import { NavigationService } from '../../../core/navigation.service';
import { EventsService } from '../../../services/events.service';
import { CONNECT_TO_BROKER, MqttService } from '../../../services/links/mqtt.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { LoaderService } from '../../../services/ui/loader.service';
import WifiConfigPage from './wifi-config.page';

interface Inside {
  ssid: string;
  password: string;
  step: string;
  selected_devices: Set<string>;
  configure_devices: { qd_id: string; config_status: string }[];
  goNext(): void;
  submit(): void;
  configure(device: object): void;
}

describe('moving devices to another Wi-Fi', () => {
  const CONFIG = 'deviceevents/config';
  let phone: TestPhone;
  let page: WifiConfigPage & Inside;

  beforeEach(async () => {
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    const quiet = async () => undefined;
    const device = (qd_id: string) => ({ _id: `ud-${qd_id}`, qd_id, device_name: qd_id });
    phone = new TestPhone({
      'userdevices/mydevices': () => ({
        rooms: [{ room_id: 'r1', room_name: 'Hall', devices: [device('quick'), device('slow')] }],
        other_devices: [device('refused'), device('offline')],
      }),
      [CONFIG]: ({ device_id }: { device_id: string }) => {
        if (device_id === 'refused') throw new Error('not connected');
      },
    });
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        { provide: AlertService, useValue: { showAlert: quiet, tell: quiet } },
        { provide: CONNECT_TO_BROKER, useValue: vi.fn() },
        { provide: LoaderService, useValue: { showLoading: quiet, dismiss: quiet } },
        { provide: NavigationService, useValue: { address: '' } },
      ],
    });
    TestBed.inject(LocalService).setInternetStatus('online');
    TestBed.inject(LocalService).setCurrentHome('h1');
    vi.spyOn(TestBed.inject(MqttService), 'whatsMyStatus').mockImplementation((id) => id !== 'offline');
    page = TestBed.runInInjectionContext(() => new WifiConfigPage()) as typeof page;
    await vi.advanceTimersByTimeAsync(50);
  });

  afterEach(() => void vi.useRealTimers());

  const say = (device_id: string, name: string, val: string | number) =>
    TestBed.inject(EventsService).publish('_mqt', { device_id, ev: { name, val } });
  const states = () => page.configure_devices.map(({ config_status }) => config_status);

  it('shows of each device only what it has confirmed, however late', async () => {
    Object.assign(page, { ssid: 'Villa & Co', password: 'abc' });
    page.goNext();
    page.submit();
    const wifi = [{ ssid: 'Villa & Co', pass: 'jJWY' }];
    const requests = ['quick', 'slow', 'refused'].map((device_id) => ({
      home_id: 'h1',
      device_id,
      config: { wifi },
    }));
    expect(phone.argsOf(CONFIG)).toEqual(requests);

    say('quick', 'CFG_RCVD', '1');
    say('slow', 'CFG_RCVD', 0);
    say('slow', 'LOCK_OP', 1);
    await vi.advanceTimersByTimeAsync(29_000);
    expect(states()).toEqual(['success', 'loader', 'failed']);
    await vi.advanceTimersByTimeAsync(2000);
    expect(states()).toEqual(['success', 'failed', 'failed']);
    say('slow', 'CFG_RCVD', 1);
    expect(states()).toEqual(['success', 'success', 'failed']);

    page.configure(page.configure_devices[2]);
    expect(states()[2]).toBe('loader');
    expect(phone.argsOf(CONFIG).at(-1)).toEqual(requests[2]);
  });

  it.each([
    ['', 'abc'],
    ['Villa', ''],
    ['Villa', 'pass→word'],
  ])('goes no further with the network "%s" and the password "%s"', (ssid, password) => {
    Object.assign(page, { ssid, password });
    page.goNext();
    expect(page.step).toBe('network');
  });
});

import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { TestPhone } from '../../../../test/phone';
import { NavigationService } from '../../../core/navigation.service';
import type { DeviceSetting, SettingValue } from '../../../model/additional-settings';
import { HttpService } from '../../../services/data/http.service';
import { EventsService } from '../../../services/events.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { LoaderService } from '../../../services/ui/loader.service';
import { ToastService } from '../../../services/ui/toast.service';
import AddtionalSettingsPage from './addtional-settings.page';

interface Inside {
  shown: DeviceSetting[];
  waiting: boolean;
  change(setting: DeviceSetting, value: SettingValue): void;
}

describe('AddtionalSettingsPage', () => {
  const told: string[] = [];
  let answer: () => unknown;

  beforeEach(() => {
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    localStorage.clear();
    told.length = 0;
    answer = () => ({ status: 1 });
    new TestPhone({ 'userdevices/toggle_feature': () => answer() });
    const quiet = async () => undefined;
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        { provide: AlertService, useValue: { showAlert: quiet } },
        { provide: LoaderService, useValue: { showLoading: quiet, dismiss: quiet } },
        { provide: NavigationService, useValue: { address: '' } },
        { provide: ToastService, useValue: { bottomToast_Short: (text: string) => told.push(text) } },
      ],
    });
    TestBed.inject(LocalService).setInternetStatus('online');
  });

  afterEach(() => void vi.useRealTimers());

  const confirm = (device_id = 'd1', val: string | number = 1) =>
    TestBed.inject(EventsService).publish('_mqt', { device_id, ev: { name: 'CFG_RCVD', val } });

  function open(name: string, data: object) {
    const page = TestBed.runInInjectionContext(() => new AddtionalSettingsPage());
    page.settings = {
      [name]: { supported: true, data },
      dbm: { supported: false },
      unknown: { supported: true },
    };
    page.qevoDeviceID = 'd1';
    page.ngOnInit();
    return page as unknown as Inside & AddtionalSettingsPage;
  }

  it.each<[string, object, SettingValue, sent: string, taken: unknown, silent: unknown, refused: unknown]>([
    [
      'disable_led_lights',
      { isEnabled: false },
      true,
      'disable_led_lights&action=enable',
      true,
      false,
      false,
    ],
    ['pmp_mode', { value: 1 }, 0, 'pmp_mode&action=0', 0, null, 1],
    ['motion_sensor_delay', { value: 5 }, 30, 'motb&action=30', 30, 5, 5],
    ['rgb_switch_override', { value: 1 }, 2, 'rgb_switch_override&action=2', 2, 2, 1],
  ])('%s shows only what the device has taken', async (name, data, value, sent, ...expected) => {
    const asked = vi.spyOn(TestBed.inject(HttpService), 'getMe');
    const outcomes = [() => confirm(), () => confirm('d2'), () => undefined];
    const shown = [];
    for (const [at, happens] of outcomes.entries()) {
      if (at === 2)
        answer = () => {
          throw new Error('refused');
        };
      const page = open(name, data);
      expect(page.shown).toHaveLength(1);
      page.change(page.shown[0], value);
      await vi.advanceTimersByTimeAsync(50);
      happens();
      await vi.advanceTimersByTimeAsync(20_000);
      expect(page.waiting).toBe(false);
      shown.push(page.shown[0].value);
    }
    expect(shown).toEqual(expected);
    expect(asked.mock.lastCall?.[0]).toContain(`?feature=${sent}&`);
  });

  it('takes a confirmation that overtakes the answer, and tells each outcome once', async () => {
    answer = () => confirm();
    const page = open('disable_led_lights', { isEnabled: false });
    const [setting] = page.shown;
    page.change(setting, true);
    await vi.advanceTimersByTimeAsync(20_050);
    expect(setting.value).toBe(true);

    answer = () => ({});
    page.change(setting, false);
    await vi.advanceTimersByTimeAsync(20_050);
    expect(setting.value).toBe(true);
    confirm('d2');
    expect(setting.value).toBe(true);
    // It was only slow.
    confirm();
    expect(setting.value).toBe(false);
    confirm();
    expect(told).toEqual(['saved', 'notSaved', 'saved'].map((outcome) => `AddtionalSettingsPage.${outcome}`));
  });
});

import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { BLEService } from '../../../services/links/ble.service';
import ConfigBlePage from './config-ble.page';

interface Inside {
  process_step: number;
  err_obj?: { code: string };
  beginAgain(): void;
  confirmConfigMode(): void;
}

describe('fetching a new device’s proof over Bluetooth', () => {
  /** Answers what the page waits for. */
  let answer: (result: unknown) => void;
  const pending = () => new Promise((ok) => (answer = ok));

  beforeEach(() => {
    vi.useFakeTimers();
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        { provide: BLEService, useValue: { establishConnection: pending, getCS: pending } },
        { provide: NavigationService, useValue: { address: '' } },
      ],
    });
  });

  afterEach(() => void vi.useRealTimers());

  it.each([
    [1, 10_000, 'ET001'],
    [2, 30_000, 'ET022'],
    [3, 45_000, 'ET001'],
  ])('gives up at step %i after %i ms, and a later answer changes nothing', async (step, limit, code) => {
    const page = TestBed.runInInjectionContext(() => new ConfigBlePage());
    page.device_details = {
      wifi_hot_name: '',
      type_name: 'LATCH_UNIT',
      user_given_device_id: 'c4d36a0000a7',
    };
    page.create_device_payload = { device: 'c4d36a0000a7', enc: 'old' };
    const seen = page as unknown as Inside;
    page.ngOnInit();
    if (step > 1) {
      answer({ mac_id: 'mac' });
      await vi.advanceTimersByTimeAsync(0);
    }
    if (step > 2) seen.confirmConfigMode();
    await vi.advanceTimersByTimeAsync(limit - 1);
    expect(seen.process_step).toBe(step);
    await vi.advanceTimersByTimeAsync(1);
    expect([seen.process_step, seen.err_obj?.code]).toEqual([-step, code]);

    const late = answer;
    seen.beginAgain();
    late(step === 3 ? 'late' : { mac_id: 'late' });
    await vi.advanceTimersByTimeAsync(9999);
    expect([seen.process_step, page.create_device_payload.enc]).toEqual([1, null]);
  });
});

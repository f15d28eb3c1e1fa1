import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import type { DeviceMessage, SwitchAppliance, UserDevice } from '../../../model/device';
import type { AvailableDevice } from '../../../model/home-devices';
import { FeedbackService } from '../../../services/feedback.service';
import { LiveDevices } from '../../../services/links/live-devices.service';
import { LocalService } from '../../../services/local.service';
import { OfflineBuffer } from '../../../services/store/offline-buffer.service';
import { AlertService } from '../../../services/ui/alert.service';
import { LooseSwitches } from './loose-switches';

/** As the backend sends it: new records each time. */
const porch = (): UserDevice => ({
  _id: 'ud1',
  qd_id: 'porch',
  device_name: 'Porch Board',
  device_type: 'GANG2_BOX',
  device_info: { device_id: 'porch', dev_type: 'GANG2_BOX', wifi_local_name: 'porch.local', apikey: 'k' },
  switch_appliances: [1, 2].map(
    (switch_no) => ({ _id: `s${switch_no}`, switch_no, UDid: 'ud1', current_status: 1 }) as SwitchAppliance,
  ),
});

describe('LooseSwitches', () => {
  let switches: LooseSwitches;
  /** Answers the request that waits for the device. */
  let answer: (reply: object | Error) => void;

  beforeEach(() => {
    localStorage.clear();
    vi.spyOn(console, 'info').mockReturnValue();
    vi.stubGlobal(
      'fetch',
      () =>
        new Promise((ok, err) => {
          answer = (reply) => (reply instanceof Error ? err(reply) : ok(new Response(JSON.stringify(reply))));
        }),
    );
    TestBed.configureTestingModule({
      providers: [
        LooseSwitches,
        provideTranslateService(),
        { provide: AlertService, useValue: {} },
        { provide: NavigationService, useValue: {} },
        { provide: FeedbackService, useValue: { click: async () => undefined } },
        { provide: OfflineBuffer, useValue: { add: async () => undefined } },
      ],
    });
    const local = TestBed.inject(LocalService);
    local.setInternetStatus('offline');
    local.setLocalIp('porch.local', '10.0.0.5');
    switches = TestBed.inject(LooseSwitches);
    switches.take([porch()]);
  });

  const shown = () =>
    switches.other_device_data.map(({ isActive1, show_loader }) => (show_loader ? 'busy' : !!isActive1));

  it.each<[string, Partial<DeviceMessage>, boolean[], boolean]>([
    ['a state', { status: 1, data: { switch: { relays: [0, 1] } } }, [false, true], true],
    ['a state with a gap', { status: 3, data: { switch: { relays: [null, 1] } } }, [false, true], true],
    [
      'the empty list of the demo home',
      { status: 1, data: { switch: { relays: [] } } },
      [false, false],
      true,
    ],
    ['an event', { ev: { name: 'CFG_RCVD' } }, [true, true], true],
    ['its end', { status: 2, data: {} }, [true, true], false],
  ])('follows a device that reports %s', (_, message, states, isReachable) => {
    switches.hear({ device_id: 'porch', ...message });
    expect(shown()).toEqual(states);
    expect(switches.device_statuses['porch'].on_available).toBe(isReachable);
  });

  it.each<[string, object | Error, boolean]>([
    ['what the device answered', { relays: [1, 1] }, true],
    ['what it was asked for, if it answered without a state', {}, false],
    ['its old state after a failure', new Error('no route'), true],
  ])('shows %s, also when the list was read again meanwhile', async (_, reply, isOn) => {
    switches.device_statuses['porch'] = { off_available: true };
    const known = { relays: [1, 1] } as AvailableDevice;
    TestBed.inject(LiveDevices).dev_avail['porch'] = known;
    switches.trigger({ i: switches.other_device_data[0], ind: 0 });
    switches.take([porch()]);
    expect(shown()).toEqual(['busy', true]);
    answer(reply);
    await vi.waitFor(() => expect(shown()).toEqual([isOn, true]));
    // The other screens go by this.
    expect(known.relays).toEqual([isOn ? 1 : 0, 1]);
  });
});

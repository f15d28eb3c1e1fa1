import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { TestPhone } from '../../../../test/phone';
import { NavigationService } from '../../../core/navigation.service';
import { TagReader } from '../../../core/tag-reader.service';
import { LiveDevices } from '../../../services/links/live-devices.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { LoaderService } from '../../../services/ui/loader.service';
import NFCScreenPage from './nfc-screen.page';

type Inputs = Partial<
  Pick<NFCScreenPage, 'mode' | 'writeFlag' | 'scene_id' | 'switch_id' | 'room_id' | 'switch_status'>
>;

describe('NFC tags', () => {
  let phone: TestPhone;
  let tag: object;
  let opened: Inputs[];
  let closed: number;
  const channel = { _id: 'sw1', device_id: 'board', UDid: 'ud1', switch_no: 2 };
  const porch = {
    ...{ _id: 'ud2', qd_id: 'porch', device_name: 'Porch', device_type: 'GANG2' },
    switch_appliances: [{ _id: 'sw2', name: 'Lamp', device_id: 'porch', UDid: 'ud2', switch_no: 1 }],
  };

  beforeEach(async () => {
    vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'], now: 1e12 });
    localStorage.clear();
    opened = [];
    closed = 0;
    tag = { ndefMessage: [] };
    phone = new TestPhone({
      'Nfc.getInitialPushPayload': () => ({}),
      'Nfc.isEnabled': () => undefined,
      'Nfc.listen': () => undefined,
      'Nfc.write': ({ records }: { records: unknown[] }) => void (tag = { ndefMessage: records }),
      'scenes/trigger': () => ({}),
      'userdevices/byroom': () => ({ switchAppliances: [channel], devicesInfo: {} }),
      'deviceevents/switch': () => ({ status: 1 }),
    });
    const quiet = async () => undefined;
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        { provide: AlertService, useValue: {} },
        { provide: LoaderService, useValue: { showLoading: quiet, dismiss: quiet } },
        {
          provide: NavigationService,
          useValue: {
            address: '/',
            open: (_: string, inputs: Inputs) => opened.push(inputs),
            pop: () => closed++,
          },
        },
      ],
    });
    const local = TestBed.inject(LocalService);
    local.setInternetStatus('online');
    await local.setToken('token');
    TestBed.inject(LiveDevices).show({ rooms: [], other_devices: [porch] });
    await TestBed.inject(TagReader).initNFC();
  });

  afterEach(() => void vi.useRealTimers());

  const settled = () => vi.advanceTimersByTimeAsync(50);

  /** One touch: the phone reports it in both of its ways. */
  async function touch(what = tag) {
    for (const way of ['mime', 'ndef']) phone.tell('Nfc', way, what);
    await settled();
  }

  async function open(inputs: Inputs) {
    const page = TestBed.runInInjectionContext(() => new NFCScreenPage());
    vi.spyOn(page as unknown as { chooseState(): Promise<void> }, 'chooseState').mockResolvedValue();
    Object.assign(page, inputs).ngOnInit();
    await settled();
    return page;
  }

  it.each<[string, Inputs, string, object]>([
    ['a scene', { mode: 'scene', scene_id: 'sc1' }, 'scenes/trigger', { sceneId: 'sc1' }],
    [
      'a switch',
      { mode: 'switch', switch_id: 'sw1', room_id: 'r1', switch_status: 1 },
      'deviceevents/switch',
      { id: 'sw1', device: 'board', userdevice: 'ud1', switch_no: '2', switch_state: 1, act_type: 'switch' },
    ],
    [
      'a switch without a room',
      { mode: 'switch', switch_id: 'sw2', room_id: undefined, switch_status: 0 },
      'deviceevents/switch',
      { id: 'sw2', device: 'porch', userdevice: 'ud2', switch_state: 0 },
    ],
  ])('are written with %s and run it, once a touch', async (_, inputs, path, command) => {
    const page = await open({ ...inputs, writeFlag: true });
    await touch();
    expect(phone.argsOf('Nfc.write')).toHaveLength(1);
    page.ngOnDestroy();
    await touch();
    expect(opened).toEqual([]);

    await vi.advanceTimersByTimeAsync(1000);
    await touch();
    expect(opened).toEqual([inputs]);
    await open(opened[0]);
    expect(phone.argsOf(path)).toEqual([expect.objectContaining(command)]);
    expect(closed).toBe(0);
    // Now the room is known: the phone answers first, then the server. What told of the last touch gives way.
    await open(opened[0]);
    expect([phone.argsOf(path).length, closed]).toEqual([2, 1]);
  });

  it('are written one right after the other', async () => {
    for (const scene_id of ['sc1', 'sc2']) {
      const page = await open({ mode: 'scene', scene_id, writeFlag: true });
      await vi.advanceTimersByTimeAsync(900);
      await touch();
      page.ngOnDestroy();
    }
    expect(phone.argsOf('Nfc.write')).toHaveLength(2);
    expect(opened).toEqual([]);
  });

  it('run again when a write was given up', async () => {
    const page = await open({ mode: 'scene', scene_id: 'sc1', writeFlag: true });
    page.ngOnDestroy();
    await touch(tagOf({ sceneId: 'sc2', app: 'qevo' }));
    expect(opened).toEqual([{ mode: 'scene', scene_id: 'sc2' }]);
  });

  it.each<[string, object, number]>([
    ['another app wrote', tagOf({ sceneId: 'sc1', app: 'other' }), 0],
    ['holds no JSON', { ndefMessage: [{ payload: [1, 2, 3] }] }, 0],
    ['holds nothing', {}, 0],
    ['asks for nothing', tagOf({ app: 'qevo' }), 0],
    ['is ours', tagOf({ sceneId: 'sc1', app: 'qevo' }), 2],
  ])('are left alone unless they are ours: one that %s', async (_, what, times) => {
    await touch(what);
    await vi.advanceTimersByTimeAsync(350);
    await touch(what);
    await vi.advanceTimersByTimeAsync(200);
    await touch(what);
    expect(opened).toHaveLength(times);
  });

  it('tell of a switch that is not reached without the internet', async () => {
    const inputs: Inputs = { mode: 'switch', switch_id: 'sw1', room_id: 'r1', switch_status: 1 };
    expect(await open(inputs)).toMatchObject({ inner_steps: 3 });
    TestBed.inject(LocalService).setInternetStatus('offline');
    const page = await open(inputs);
    await vi.advanceTimersByTimeAsync(5000);
    expect(page).toMatchObject({ inner_steps: -1, final_str: 'NFCScreenPage.switchError' });
  });

  it('tell of a switch that the room has lost', async () => {
    const page = await open({ mode: 'switch', switch_id: 'gone', room_id: 'r1', switch_status: 0 });
    expect(page).toMatchObject({ inner_steps: -1, final_str: 'NFCScreenPage.switchError' });
    expect(phone.argsOf('deviceevents/switch')).toEqual([]);
  });
});

function tagOf(content: object) {
  return { ndefMessage: [{ payload: [...new TextEncoder().encode(JSON.stringify(content))] }] };
}

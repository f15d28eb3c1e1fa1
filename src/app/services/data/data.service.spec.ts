import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import type { DeviceAction, DeviceReachability } from '../../model/device';
import { EventsService } from '../events.service';
import { FeedbackService } from '../feedback.service';
import { LocalComm } from '../links/local-comm.service';
import { MqttService } from '../links/mqtt.service';
import { LocalService } from '../local.service';
import { AlertService } from '../ui/alert.service';
import { LoaderService } from '../ui/loader.service';
import { DataService } from './data.service';

describe('DataService', () => {
  let data: DataService;
  let local: LocalService;
  /** What the backend answers next. */
  let answer: [status: number, body?: object];
  /** All that happened, in order. */
  let events: string[];
  let pingDevice: () => Promise<unknown>;

  beforeEach(() => {
    localStorage.clear();
    [answer, events] = [[200, {}], []];
    // Looks up `events` only when the returned function runs, so a test may replace the list
    // midway and the stubs still write to the current one.
    const note = (what: string) => () => void events.push(what);
    const quiet = async () => undefined;
    // Records the path after `/api/v1/` together with the body, then replies with the current
    // `answer`. With no second element, as in `[502]`, the response has no body at all, not an
    // empty object.
    vi.stubGlobal('fetch', async (url: string, { body }: RequestInit = {}) => {
      events.push(`${url.split('/api/v1/')[1]} ${body}`);
      return new Response(answer[1] && JSON.stringify(answer[1]), { status: answer[0] });
    });
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        { provide: AlertService, useValue: { showAlert: (...texts: string[]) => note(texts.join(': '))() } },
        { provide: FeedbackService, useValue: { playClickAudio: note('click') } },
        { provide: LoaderService, useValue: { showLoading: quiet, dismiss: quiet } },
        { provide: MqttService, useValue: { updateSwitch: note('shown'), unsafePublish: note('asked') } },
        {
          provide: LocalComm,
          useValue: {
            // Calls back synchronously, which is why the offline test can compare the list without
            // polling.
            triggerSwitch: (_: object, ok: () => void) => [note('kept for later')(), ok()],
            // The wrapper defers the lookup, so a function assigned to `pingDevice` after this
            // setup is still the one called.
            pingDevice: () => pingDevice(),
          },
        },
      ],
    });
    data = TestBed.inject(DataService);
    local = TestBed.inject(LocalService);
    local.setInternetStatus('online');
  });

  const command = (act_type: string) => ({ act_type }) as DeviceAction;
  const sent = (act_type: string) => `deviceevents/switch {"act_type":"${act_type}"}`;
  const ok = () => void events.push('ok');
  const err = (failure?: { status: number }) => void events.push(`failed ${failure?.status}`);

  // Only `switch` clicks. No translations are loaded, so the 424 row shows bare keys. The 500 row
  // shows the message in JSON quotes and ignores `head`, and the bodyless 502 falls back to a
  // general text.
  it.each<[string, typeof answer, string[]]>([
    ['switch', [200, {}], ['click', sent('switch'), 'shown', 'ok']],
    ['regulate', [200, {}], [sent('regulate'), 'shown', 'ok']],
    [
      'regulate',
      [424, { message: 'Off' }],
      [sent('regulate'), 'common.unableToCommunicate: common.unableToCommunicate2', 'failed 424'],
    ],
    [
      'regulate',
      [500, { head: 'No', message: 'Busy' }],
      [sent('regulate'), 'Internal Server Error: "Busy"', 'failed 500'],
    ],
    ['regulate', [502], [sent('regulate'), 'Sorry!: Unknown Error Occured', 'failed 502']],
  ])('sends a "%s" command and tells what came of it: %j', async (act_type, reply, expected) => {
    answer = reply;
    data.postTriggerSwitch(command(act_type), ok, err);
    await expect.poll(() => events).toEqual(expected);
  });

  it('keeps a command for later while the app is offline', () => {
    local.setInternetStatus('offline');
    data.postTriggerSwitch(command('switch'), ok, err);
    expect(events).toEqual(['click', 'kept for later', 'ok']);
  });

  // Storage is empty here, so offline reads must fail with status 0 and send no request. An empty
  // reply from the backend is a valid result and must arrive as 0 entries.
  it('takes nothing that is stored for nothing that is there only after the backend has said so', async () => {
    const read = [
      () => data.getCameras('h1', 'u1', (all) => events.push(`${all.length} cameras`), err),
      () => data.getIrAppliances('h1', ({ appliances }) => events.push(`${appliances.length} remotes`), err),
    ];
    local.setInternetStatus('offline');
    for (const each of read) each();
    await expect.poll(() => events).toEqual(['failed 0', 'failed 0']);

    local.setInternetStatus('online');
    // The index pairs each reply with its reader: the empty array goes to the cameras, the object
    // to the remotes.
    for (const [at, reply] of [[], { appliances: [], devices: {} }].entries()) {
      events = [];
      answer = [200, reply];
      read[at]();
      await expect.poll(() => events.at(-1)).toMatch(/^0 /);
    }
  });

  // On 424 just the error callback runs, with no alert. On 500 the alert appears and the last
  // callback runs instead.
  it.each<[number, string[]]>([
    [424, ['failed 424']],
    [500, ['Internal Server Error: "Jammed"', 'told']],
  ])(
    'leaves it to the caller to tell of an unreachable dongle, and of nothing else: %i',
    async (status, expected) => {
      answer = [status, { message: 'Jammed' }];
      data.postOperateLockWithDongle({ command: 'LOCK', ud_id: 'l' }, ok, err, () => events.push('told'));
      // Skips the first entry, the request itself.
      await expect.poll(() => events.slice(1)).toEqual(expected);
    },
  );

  describe('energy', () => {
    const query = { device_id: ['a', 'b'], timefrom: 1, timeto: 2, interval: 'month' };

    it('is asked for all devices at once, and not without any', async () => {
      for (const device_id of [[], undefined]) {
        await data.postGetEnergyData({ ...query, device_id }, ok);
        data.postGetPowerData({ ...query, device_id }, ok);
      }
      expect(events).toEqual([]);
      await data.postGetEnergyData(query, ok);
      await expect.poll(() => events[0]).toContain('new_energy_data {"device_id":"a,b"');
      // Joining the ids to `a,b` for the request must leave the caller's array as it was.
      expect(query.device_id).toEqual(['a', 'b']);
    });

    it.each([
      ['today', 19, 18],
      ['month', 31, 31],
    ])('of the demo account is made up: %s', async (interval, length, first) => {
      // The demo flag is read from the token's middle, base64-encoded part. The empty event list
      // below proves that no request went out.
      await local.setToken(`head.${btoa('{"is_demo":1}')}.signature`);
      const series = await new Promise<readonly { _id: unknown }[]>(
        (done) => void data.postGetEnergyData({ ...query, interval }, done),
      );
      expect([series.length, series[0]._id, events]).toEqual([length, first, []]);
    });
  });

  describe('tests whether a device can be reached', () => {
    // Turns a rejection into a value, so success and failure can be compared alike.
    const test = (reach: DeviceReachability) =>
      data.testConnection('10.0.0.7', 'd1', 'key', reach).catch((failure) => failure);
    const silent = () => new Promise(() => undefined);
    const refused = () => Promise.reject(new Error('No device there'));

    beforeEach(() => void vi.useFakeTimers());
    afterEach(() => void vi.useRealTimers());

    // Either route alone gives 1. In the last row the ping never settles and the message comes
    // from another device, so the result is -1 and `off_available` stays unset.
    it.each<[string, () => Promise<unknown>, string | undefined, number, object]>([
      ['through the cloud', refused, 'd1', 1, { on_available: true, off_available: false }],
      ['on the spot', async () => ({}), undefined, 1, { on_available: false, off_available: true }],
      ['not at all', silent, 'another', -1, { on_available: false }],
    ])('%s', async (_, ping, heard, result, expected) => {
      pingDevice = ping;
      const reach = {} as DeviceReachability;
      const answered = test(reach);
      if (heard) TestBed.inject(EventsService).publish('_mqt', { device_id: heard });
      // Moves the fake clock past the service's waiting time; without this the unanswered case
      // would never finish.
      await vi.advanceTimersByTimeAsync(40_000);
      expect([await answered, reach]).toEqual([result, expected]);
    });
  });
});

import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { TestPhone } from '../../test/phone';
import type { GeofenceRecord } from '../model/automations';
import { build } from '../model/build-settings';
import type { BrandFlags } from '../model/build-settings';
import type { GeofenceRegion } from '../model/geofences';
import { Platform } from '../native/platform';
import { EventsService } from './events.service';
import { GeoFenceService } from './geo-fence.service';
import { LocalService } from './local.service';
import { AlertService } from './ui/alert.service';
import { ENDED } from './ui/overlays';

const fence = (_id: string, more: Partial<GeofenceRecord> = {}): GeofenceRecord => ({
  _id,
  name: _id,
  radius: 100,
  transitionType: 1,
  latitude: 17.44,
  longitude: 78.34,
  enabled: true,
  geo_actions: [],
  ...more,
});

function phoneWith(
  fences: () => unknown,
  { isAndroid = true, flags = { enable_geo: true } as BrandFlags } = {},
) {
  build.BrandTable = { QEVO: flags };
  const done = () => undefined;
  const phone = new TestPhone({
    'Geofence.initialize': done,
    'Geofence.hasPermissions': done,
    'Geofence.removeAll': done,
    'Geofence.addOrUpdate': done,
    'Geofence.setItem': done,
    'geofence/all': fences,
  });
  TestBed.configureTestingModule({
    providers: [provideTranslateService(), { provide: Platform, useValue: { isAndroid } }],
  });
  TestBed.inject(LocalService).setCurrentHome('villa');
  const registered = () =>
    (phone.argsOf('Geofence.addOrUpdate') as { regions: GeofenceRegion[] }[]).map(({ regions }) => regions);
  return { phone, registered, service: TestBed.inject(GeoFenceService) };
}

afterEach(() => {
  build.BrandTable = { QEVO: {} };
  localStorage.clear();
});

it('has the phone watch what is enabled, with the actions that a phone can run', async () => {
  const scene = { _id: 'a1', type: 'scene', scene_id: 's', sceneName: 'Welcome' };
  const lamp = { _id: 'a2', type: 'switch', switch_no: 1, switch_value: 1 };
  const geo_actions = [scene, lamp, { ...lamp, dimm_value: 40 }, { type: 'notification' }, { type: 'ir' }];
  const { registered, service } = phoneWith(() => [
    fence('arrive', { geo_actions, event: 'e' }),
    fence('off', { enabled: false }),
    fence('note', { geo_actions: [{ type: 'notification' }] }),
  ]);
  await service.initialize(true);
  const [[arrive, note]] = registered();
  expect(arrive).toMatchObject({
    id: 'arrive',
    radius: 100,
    transitionType: 1,
    notification: {},
    event: 'e',
  });
  const sent = { key: expect.any(Number), mobId: build.geofence_guard };
  expect(JSON.parse(arrive.w_actions)).toEqual([
    scene,
    { ...lamp, ...sent, act_type: 'switch' },
    { ...lamp, ...sent, dimm_value: 40, act_type: 'regulate' },
  ]);
  expect(note).toMatchObject({ id: 'note', w_actions: '[]' });
  expect(registered()).toEqual([[arrive, note]]);
});

it('brings nothing back that went while an older list was on its way', async () => {
  const answers: ((fences: GeofenceRecord[]) => void)[] = [];
  const { phone, registered, service } = phoneWith(() => new Promise((answer) => answers.push(answer)));
  const first = service.initialize(true);
  await vi.waitFor(() => expect(answers).toHaveLength(1));
  const second = service.initialize(true);
  await vi.waitFor(() => expect(answers).toHaveLength(2));
  answers[1]([fence('kept')]);
  await second;
  answers[0]([fence('kept'), fence('deleted')]);
  await first;
  expect(registered().flat()).toMatchObject([{ id: 'kept' }]);

  TestBed.inject(LocalService).setCurrentHome('');
  TestBed.inject(EventsService).publish('qevo_logout');
  await vi.waitFor(() => expect(phone.argsOf('Geofence.removeAll')).toHaveLength(2));
  expect(registered()).toHaveLength(1);
});

it('keeps a place that was set up while an older list was on its way', async () => {
  const answers: ((fences: GeofenceRecord[]) => void)[] = [];
  const { registered, service } = phoneWith(() => new Promise((answer) => answers.push(answer)));
  const local = TestBed.inject(LocalService);
  local.setInternetStatus('online');
  await local.setToken('token');
  const older = service.initialize(true);
  await vi.waitFor(() => expect(answers).toHaveLength(1));
  await service.addAGeoFence(fence('new'));
  await vi.waitFor(() => expect(answers).toHaveLength(2));
  answers[0]([]);
  await older;
  answers[1]([fence('new')]);
  await vi.waitFor(() => expect(registered()).toMatchObject([[{ id: 'new' }], [{ id: 'new' }]]));
});

it.each([
  ['takes places', 2],
  ['takes none', 3],
])('asks until it is answered for the permission without which the phone %s', async (takes, times) => {
  const { phone, service } = phoneWith(() => [fence('arrive')]);
  const refuse = () => {
    throw new Error('Refused');
  };
  phone.answers['Geofence.hasPermissions'] = refuse;
  if (takes === 'takes none') phone.answers['Geofence.addOrUpdate'] = refuse;
  const alerts = TestBed.inject(AlertService);
  // The first time it is closed by the way into the offline mode, which is no answer.
  const asked = vi.spyOn(alerts, 'answerTo').mockResolvedValueOnce(ENDED).mockResolvedValue('cancel');
  vi.spyOn(alerts, 'tell').mockResolvedValue(undefined);
  await TestBed.inject(LocalService).setToken('token');
  await service.initialize(true, true);
  await service.initialize();
  await service.initialize();
  expect(phone.argsOf('Geofence.addOrUpdate')).toHaveLength(times);
  expect(asked).toHaveBeenCalledTimes(2);
});

it('forgets the places of a home that the user was taken out of while another one was open', async () => {
  const { registered, service } = phoneWith(() => [fence('arrive')]);
  const local = TestBed.inject(LocalService);
  local.setInternetStatus('online');
  await local.setToken('token');
  await service.initialize(true);
  await service.addAGeoFence(fence('lake', { home_id: 'lake' }));
  for (const [current, homes] of [
    ['villa', ['villa']],
    ['', []],
  ] as const) {
    local.setCurrentHome(current);
    local.setUser({ homes: [...homes] });
    TestBed.inject(EventsService).publish('renewed');
    await vi.waitFor(() => expect(local.getWatchedHomes()).toEqual(homes));
  }
  expect(registered()).toMatchObject([[{ id: 'arrive' }], [{ id: 'lake' }], [{ id: 'arrive' }], []]);
});

it('leaves the phone as it was when the places cannot be read, and makes up for it at the next start', async () => {
  let isBroken = true;
  const { phone, registered, service } = phoneWith(() => {
    if (isBroken) throw new Error('Broken');
    return [fence('arrive')];
  });
  const local = TestBed.inject(LocalService);
  local.setInternetStatus('online');
  await local.setToken('token');
  await service.initialize(true);
  await service.initialize();
  expect(phone.argsOf('Geofence.removeAll')).toEqual([]);

  isBroken = false;
  await service.initialize();
  await service.initialize();
  expect(registered()).toMatchObject([[{ id: 'arrive' }]]);
});

it('gives the phone each new token, with which it acts while the app sleeps', async () => {
  const { phone } = phoneWith(() => []);
  const local = TestBed.inject(LocalService);
  await local.setToken('new');
  local.setUserLoginObject({ email: 'me@example.com', loginType: 'password' });
  TestBed.inject(EventsService).publish('renewed');
  await vi.waitFor(() =>
    expect(phone.argsOf('Geofence.setItem')).toMatchObject([
      { items: [{ token: 'new' }, { user: { email: 'me@example.com' } }, expect.any(String)] },
    ]),
  );
});

it.each([
  ['an iPhone', { isAndroid: false }],
  ['a brand without places', { flags: {} }],
])('leaves %s alone', async (_, options) => {
  const { phone, service } = phoneWith(() => [fence('arrive')], options);
  await service.initialize(true, true);
  await service.setItem({ token: 't' }, { user: {} });
  await service.addAGeoFence(fence('arrive'));
  expect(phone.asked.filter(({ name }) => /^geofence/i.test(name))).toEqual([]);
});

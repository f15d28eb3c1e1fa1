import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import type { HomeDevices } from '../model/device';
import { EventsService } from '../services/events.service';
import { BLEService } from '../services/links/ble.service';
import type { BrokerEvents } from '../services/links/broker-client';
import { LiveDevices } from '../services/links/live-devices.service';
import { CONNECT_TO_BROKER } from '../services/links/mqtt.service';
import { LocalService } from '../services/local.service';
import { PersistentStore } from '../services/store/persistent-store.service';
import { AlertService } from '../services/ui/alert.service';
import { LoaderService } from '../services/ui/loader.service';
import { ToastService } from '../services/ui/toast.service';
import { HomeSession } from './home-session.service';
import { NavigationService } from './navigation.service';

const list = (...names: string[]) =>
  ({
    rooms: [],
    other_devices: names.map((qd_id) => ({ qd_id, device_name: qd_id })),
  }) as unknown as HomeDevices;

describe('HomeSession', () => {
  let session: HomeSession;
  let devices: LiveDevices;
  let local: LocalService;
  let store: PersistentStore;
  /** The requests that the backend hasn't answered yet. */
  let waiting: { path: string; answer: (response: Response) => void }[];
  let connections: string[];
  let subscribed: string[];
  let broker: BrokerEvents;
  let shown: string[];
  let told: unknown[];

  beforeEach(async () => {
    localStorage.clear();
    vi.spyOn(console, 'warn').mockReturnValue();
    [waiting, connections, subscribed, shown, told] = [[], [], [], [], []];
    vi.stubGlobal(
      'fetch',
      (url: string) =>
        new Promise((answer) =>
          waiting.push({ path: url.replace('http://backend.test/api/v1/', ''), answer }),
        ),
    );
    const connectToBroker = (home: string, password: string, events: BrokerEvents) => {
      connections.push(`${home} ${password}`);
      broker = events;
      return {
        subscribe: (topic: string) => void subscribed.push(topic),
        publish: vi.fn(),
        end: () => void connections.pop(),
      };
    };
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        { provide: CONNECT_TO_BROKER, useValue: connectToBroker },
        { provide: BLEService, useValue: { BLEMeshupdateMeshInfoFromServer: async () => undefined } },
        {
          provide: AlertService,
          useValue: { showAlert: vi.fn(), tell: (title: unknown) => told.push(title) },
        },
        { provide: LoaderService, useValue: { showLoading: vi.fn(), dismiss: vi.fn() } },
        { provide: ToastService, useValue: {} },
        {
          provide: NavigationService,
          useValue: { navigateRoot: async (screen: string) => (shown.push(screen), session.open()) },
        },
      ],
    });
    local = TestBed.inject(LocalService);
    store = TestBed.inject(PersistentStore);
    await local.setToken(`x.${btoa(JSON.stringify({ homes: ['h1', 'h2'] }))}.x`);
    local.setInternetStatus('online');
    local.setCurrentHome('h1');
    session = TestBed.inject(HomeSession);
    devices = TestBed.inject(LiveDevices);
  });

  const asked = () => waiting.map(({ path }) => path.split('?')[0]);
  async function answer(path: string, body: unknown, status = 200) {
    await vi.waitFor(() => expect(asked().join()).toContain(path.split('?')[0]));
    const at = waiting.findIndex((request) => request.path.startsWith(path));
    waiting.splice(at, 1)[0].answer(new Response(JSON.stringify(body), { status }));
    await new Promise((done) => setTimeout(done));
  }
  const names = () => devices.all_sboards.map(({ device_name }) => device_name);

  it.each([
    ['the password', ['home', 'devices']],
    ['the list', ['devices', 'home']],
  ])('hears every device when %s comes first', async (_, order) => {
    session.open();
    await answer('users/me', { _id: 'u1' });
    for (const what of order) {
      if (what === 'home') await answer('homes/myhomes', { display_name: 'Villa', mqttPassword: 'p1' });
      else await answer('userdevices/mydevices', list('lamp'));
    }
    await vi.waitFor(() => expect(connections).toEqual(['h1 p1']));
    broker.connected();
    expect([session.home_name, ...names()]).toEqual(['Villa', 'lamp']);
    expect(subscribed.filter((topic) => topic === 'QU/lamp/status')).toHaveLength(1);
  });

  it('takes nothing from answers that come after their home was left', async () => {
    session.open();
    await answer('users/me', { _id: 'u1' });
    await vi.waitFor(() => expect(asked()).toContain('userdevices/mydevices'));
    await session.enter('h2');
    await answer('homes/myhomes?id=h1', { display_name: 'Old', mqttPassword: 'p1' });
    await answer('userdevices/mydevices?home=h1', list('old lamp'));
    expect([session.home_name, ...connections, ...names()]).toEqual(['']);

    await answer('users/me', { _id: 'u1' });
    await answer('userdevices/mydevices?home=h2', list('new lamp'));
    expect(names()).toEqual(['new lamp']);
    expect(Object.keys((await store.getCacheData<object>('DASHBOARD')) ?? {})).toEqual(['devices2_h2']);
  });

  it('serves what it knows from the last time until the backend answers', async () => {
    await store.add('mqtt', 'h1', { pass: 'kept' } as object);
    await store.setCacheData('DASHBOARD', { devices2_h1: list('lamp') });
    session.open();
    await vi.waitFor(() => expect(names()).toEqual(['lamp']));
    await answer('homes/myhomes', { display_name: 'Villa', mqttPassword: 'fresh' });
    await vi.waitFor(() => expect(connections).toEqual(['h1 kept']));

    await answer('users/me', { _id: 'u1' });
    await answer('userdevices/mydevices', list('lamp', 'fan'));
    expect(names()).toEqual(['lamp', 'fan']);

    // What was not asked for is neither shown nor kept, and nobody waits for more.
    session.refresh();
    await answer('homes/myhomes', {});
    await answer('userdevices/mydevices', {});
    expect([session.home_name, session.devices_loading, ...names()]).toEqual(['Villa', false, 'lamp', 'fan']);
    expect(await store.getCacheData('DASHBOARD')).toEqual({ devices2_h1: list('lamp', 'fan') });
    expect(await store.getADoc('mqtt', 'h1')).toEqual([expect.objectContaining({ pass: 'fresh' })]);
  });

  it('shows the devices once the user is known, who is asked for until there is an answer', async () => {
    session.open();
    await answer('userdevices/mydevices', list('lamp'));
    expect(names()).toEqual([]);
    await answer('users/me', { message: 'broken' }, 500);
    expect(names()).toEqual(['lamp']);

    session.refresh();
    await answer('users/me', { _id: 'u1', is_energy_estimated: true });
    await answer('userdevices/mydevices', list());
    expect([session.devices_failed, local.getIsEnergyEstimated()]).toEqual([false, true]);

    session.refresh();
    expect(asked()).not.toContain('users/me');
    expect(asked()).toContain('userdevices/mydevices');
  });

  it('shows nothing when the way into a new home ends the sign-in', async () => {
    session.open();
    await session.enter('h3');
    expect(shown).toEqual([]);
  });

  const renewed = (homes: string[], default_home?: string) => ({
    token: `x.${btoa(JSON.stringify({ homes }))}.y`,
    refresh_token: 'r2',
    user: { homes, default_home },
  });

  it('shows only the last of two homes that are entered one right after the other', async () => {
    await local.setRefreshToken('r1');
    session.open();
    const first = session.enter('h3');
    await session.enter('h2');
    await answer('user/refresh_token', renewed(['h1', 'h2', 'h3']));
    await first;
    expect([shown, local.getCurrentHome()]).toEqual([['TabsPage'], 'h2']);
  });

  it.each<[string, homes: string[], defaultHome: string | undefined, status: number, expected: string[]]>([
    ['the default home', ['h2', 'h3'], 'h3', 403, ['TabsPage', 'h3']],
    ['the first that is left', ['h2', 'h3'], 'h1', 404, ['TabsPage', 'h2']],
    ['the set-up of a new one', [], 'h1', 403, ['SetupPage']],
  ])(
    "goes on in %s when the open one is not the user's any more, and says so once",
    async (_, homes, defaultHome, status, expected) => {
      await local.setRefreshToken('r1');
      session.open();
      await answer('users/me', { _id: 'u1' });
      await answer('homes/myhomes', { display_name: 'Villa', mqttPassword: 'p1' });
      await answer('userdevices/mydevices', list('lamp'));
      await vi.waitFor(() => expect(connections).toEqual(['h1 p1']));
      session.refresh();
      await answer('homes/myhomes', {}, status);
      await answer('userdevices/mydevices', {}, status);
      await answer('userdevices/get_ips', {}, status);
      const before = local.getToken();
      const reply = renewed(homes, defaultHome);
      if (status === 404) await answer('users/me', reply.user);
      else await answer('user/refresh_token', reply);
      // Those that were sent once more before anybody knew.
      while (waiting.some(({ path }) => path.endsWith('h1')))
        await answer(waiting.find(({ path }) => path.endsWith('h1'))!.path, {}, status);
      await vi.waitFor(() => expect(told).toEqual([{ text: 'Villa' }]));
      expect([...shown, local.getCurrentHome()]).toEqual([...expected, ...(homes.length ? [] : [undefined])]);
      expect([connections, local.getToken()]).toEqual([[], status === 404 ? before : reply.token]);
      if (!homes.length) local.setCurrentHome('h1');
      TestBed.inject(EventsService).publish('__entered_home');
      expect(asked().includes('homes/myhomes')).toBe(!!homes.length);
    },
  );
});

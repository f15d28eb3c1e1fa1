import { TestBed } from '@angular/core/testing';
import { EventsService } from './events.service';
import { LocalService } from './local.service';
import { PersistentStore } from './store/persistent-store.service';

describe('LocalService', () => {
  let local: LocalService;

  beforeEach(() => {
    localStorage.clear();
    local = TestBed.inject(LocalService);
  });

  it.each([
    ['the stored one', { default_home: 'h2', homes: ['h1', 'h2'] }, 'h9', 'h9'],
    ['else the default', { default_home: 'h2', homes: ['h1', 'h2'] }, '', 'h2'],
    ['else the first', { homes: ['h1', 'h2'] }, '', 'h1'],
    ['else none', { homes: [] }, '', undefined],
  ])('is at home in %s', (_, user, stored, home) => {
    local.setUser(user);
    if (stored) local.setCurrentHome(stored);
    expect([local.getCurrentHome(), local.getCurrentHome()]).toEqual([home, home]);
  });

  it('reads the claims of a token whose text needs the URL alphabet', async () => {
    const claims = { homes: ['h1'], is_demo: 1, name: 'Ünï ÿ¿?>' };
    const payload = Buffer.from(JSON.stringify(claims)).toString('base64url');
    expect(payload).toMatch(/[-_]/);
    await local.setToken(`head.${payload}.signature`);
    expect([local.getHomesFromToken(), local.isDemoUser()]).toEqual([['h1'], true]);
    await local.setToken('nonsense');
    expect([local.getHomesFromToken(), local.isDemoUser()]).toEqual([[], false]);
  });

  it('keeps tokens that come while the stored ones are read', async () => {
    await TestBed.inject(PersistentStore).setPlainData('qevotok', 'old');
    const reading = local.storeTokensInVar();
    void local.setToken('new');
    await reading;
    expect(local.getToken()).toBe('new');
  });

  it('gives up the tokens even when the phone cannot forget them', async () => {
    vi.spyOn(console, 'warn').mockReturnValue();
    const store = TestBed.inject(PersistentStore);
    await local.setToken('token');
    await local.setRefreshToken('refresh');
    const write = vi.spyOn(store, 'setPlainData').mockRejectedValue(new Error('The disk is full'));
    let isTold = false;
    TestBed.inject(EventsService).subscribe('qevo_logout', () => (isTold = true));
    await local.logout();
    await local.storeTokensInVar();
    expect([local.getToken(), local.getRefreshToken(), isTold]).toEqual(['', '', true]);
    write.mockRestore();
  });

  it('gives an address to one device name only', () => {
    local.setLocalIp('lamp.local.', '10.0.0.7');
    expect(local.getLocalIp('lamp.local')).toBe('10.0.0.7');
    local.setLocalIp('fan.local', '10.0.0.7');
    expect([local.getLocalIp('lamp.local'), local.getLocalIp('fan.local')]).toEqual([undefined, '10.0.0.7']);
  });

  it('changes only the given settings of a light group, to darkness too', () => {
    local.setGroup('g1', { tempColor: 'K4000', brightness: 40 });
    local.setGroup('g1', { brightness: 0 });
    expect(local.getGroup('g1')).toEqual({ tempColor: 'K4000', brightness: 0 });
  });

  it('clears who was signed in, and only that', async () => {
    const heard: unknown[] = [];
    TestBed.inject(EventsService).subscribe('qevo_logout', () =>
      heard.push([local.getToken(), local.getUser()]),
    );
    local.setUser({ _id: 'u1', homes: ['h1'] });
    local.setUserPrefs('sound', false);
    await local.setToken('token');
    await local.logout();
    expect([heard, local.getCurrentHome(), local.getUserPrefs().sound]).toEqual([
      [['', {}]],
      undefined,
      false,
    ]);
  });
});

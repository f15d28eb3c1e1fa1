import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { TestPhone } from '../../../test/phone';
import { Platform } from '../../native/platform';
import { LocalService } from '../local.service';
import { TyService } from './ty.service';

describe('TyService', () => {
  let phone: TestPhone;
  let home: string | undefined;
  const account = { username: 'home-1', password: 'secret' };
  const logins = () => phone.argsOf('PartnerCloud.loginOrRegitserWithUID');

  function start({
    isSignedIn = false,
    accountOf = '',
    isDemo = false,
    credentials = account as object,
  } = {}) {
    home = 'home-1';
    localStorage.clear();
    if (accountOf) localStorage.setItem('partner_home', accountOf);
    phone = new TestPhone({
      'PartnerCloud.isLoggedIn': () => ({ status: isSignedIn }),
      'PartnerCloud.loginOrRegitserWithUID': () => ({ homeId: '70001' }),
      'PartnerCloud.initHome': () => undefined,
      'PartnerCloud.renameDevice': () => ({ done: true }),
      'PartnerCloud.startCameraLivePlay': () => undefined,
      'userdevices/tp2/go': () => credentials,
    });
    TestBed.configureTestingModule({
      providers: [provideTranslateService(), { provide: Platform, useValue: { name: 'ios', isIos: true } }],
    });
    const local = TestBed.inject(LocalService);
    vi.spyOn(local, 'isDemoUser').mockReturnValue(isDemo);
    vi.spyOn(local, 'getToken').mockReturnValue('token');
    vi.spyOn(local, 'getCurrentHome').mockImplementation(() => home);
    return TestBed.inject(TyService);
  }

  beforeEach(() => void vi.spyOn(console, 'warn').mockReturnValue());

  it.each([
    ['signs in for the current home', {}, false, 1],
    ['leaves a login as it is', { isSignedIn: true }, false, 0],
    ['leaves the account of another home', { isSignedIn: true, accountOf: 'home-0' }, false, 1],
    ['signs in anew when it must', { isSignedIn: true }, true, 1],
    ['keeps the demo account out', { isDemo: true }, true, 0],
  ])('%s', async (_, state, force, times) => {
    await start(state).login(force);
    expect(phone.argsOf('userdevices/tp2/go')).toHaveLength(times);
    expect(logins()).toEqual(Array(times).fill({ countryCode: '91', uid: 'home-1', password: 'secret' }));
  });

  it('stays in the account of the home that was entered last', async () => {
    const ty = start();
    let answerLate!: (credentials: object) => void;
    const late = new Promise((ok) => (answerLate = ok));
    phone.answers['userdevices/tp2/go'] = ({ home_id }: { home_id: string }) =>
      home_id === 'home-2' ? late : account;
    home = 'home-2';
    const former = ty.changeHome();
    await vi.waitFor(() => expect(phone.argsOf('userdevices/tp2/go')).toHaveLength(1));
    home = 'home-1';
    await ty.changeHome();
    answerLate({ username: 'home-2', password: 'secret' });
    await former;
    expect(logins()).toMatchObject([{ uid: 'home-1' }]);
  });

  it('asks nothing of the partner without a whole login', async () => {
    const ty = start({ credentials: { username: 'home-1' } });
    await expect(ty.renameDevice('cam', 'Porch')).rejects.toEqual({ ignore: true });
    expect(logins()).toEqual([]);
    expect(phone.argsOf('PartnerCloud.renameDevice')).toEqual([]);
  });

  it('learns the home of a login that an earlier run has left, and opens it once', async () => {
    const ty = start({ isSignedIn: true });
    expect([await ty.initHome(), await ty.initHome()]).toEqual([true, undefined]);
    expect(phone.argsOf('PartnerCloud.initHome')).toEqual([{ homeId: '70001' }]);
    expect(logins()).toHaveLength(1);
  });

  it('shows who rings to whoever has a home, be it since after the start', async () => {
    const ty = start({ isSignedIn: true });
    const ring = () => phone.tell('PartnerCloud', 'push', { devId: 'bell' });
    const shown = () => phone.argsOf('PartnerCloud.startCameraLivePlay');
    home = undefined;
    await ty.answerDoorbells();
    ring();
    home = 'home-1';
    expect(phone.argsOf('userdevices/tp2/go')).toEqual([]);
    // The backend takes longer than anybody waits at the door.
    phone.answers['camera'] = () => new Promise(() => undefined);
    vi.useFakeTimers({ toFake: ['setTimeout'] });
    ring();
    await vi.advanceTimersByTimeAsync(3000);
    vi.useRealTimers();
    await expect.poll(shown).toMatchObject([{ devId: 'bell' }]);
  });
});

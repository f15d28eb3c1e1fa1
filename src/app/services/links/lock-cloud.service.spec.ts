import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { TT_API_INTENTS } from '../../model/tables/lock-vendor';
import { EventsService } from '../events.service';
import { LocalService } from '../local.service';
import { Overlays } from '../ui/overlays';
import { LiveDevices } from './live-devices.service';
import { LockCloudService } from './lock-cloud.service';

describe('LockCloudService', () => {
  let cloud: LockCloudService;
  const answers: Record<string, (body: { intent?: number }) => Response> = {};

  beforeEach(() => {
    vi.stubGlobal('fetch', async (url: string, { body }: { body: string }) =>
      answers[url.split('/api/v1/userdevices/')[1]](JSON.parse(body)),
    );
    TestBed.configureTestingModule({ providers: [provideTranslateService()] });
    TestBed.inject(LocalService).setCurrentHome('h1');
    void TestBed.inject(LocalService).setToken('a.b.c');
    TestBed.inject(LocalService).setUser({ _id: 'own' });
    cloud = TestBed.inject(LockCloudService);
  });

  it.each([
    [
      'the same address, written differently',
      { list: [{ lockMac: 'C4:D3:6A:00:00:66' }, { lockMac: 'C4:D3:6A:00:00:65' }] },
      true,
    ],
    ['another address', { list: [{ lockMac: 'C4:D3:6A:00:00:66' }] }, false],
    ['no locks', {}, false],
    ['nothing', null, false],
  ])('finds a lock among %s', async (_, reply, isFound) => {
    answers['lock/tp1'] = () => Response.json(reply);
    expect(!!(await cloud.findLock('c4d36a000065'))).toBe(isFound);
  });

  it('asks again for a phone that has just woken, and orders nothing twice', async () => {
    const { LOCK_DETAILS, FREEZE_LOCK } = TT_API_INTENTS;
    TestBed.inject(LocalService).setInternetStatus('online');
    TestBed.inject(EventsService).publish('__resumed');
    const sent: unknown[] = [];
    answers['lock/tp1'] = ({ intent }) => {
      const isFirst = !sent.includes(intent);
      sent.push(intent);
      if (isFirst) throw new TypeError('Failed to fetch');
      return Response.json({});
    };
    await cloud.ask(LOCK_DETAILS);
    await expect(cloud.ask(FREEZE_LOCK, {}, { silent: true })).rejects.toThrow();
    expect(sent).toEqual([LOCK_DETAILS, LOCK_DETAILS, FREEZE_LOCK]);
  });

  it('gives up none of two recordings that fail at the same time, but for a "Cancel"', async () => {
    const roles = ['backdrop', 'ended', 'okay', 'okay'];
    let answer!: () => void;
    const isThere = new Promise<void>((ok) => (answer = ok));
    vi.spyOn(TestBed.inject(Overlays), 'alert').mockImplementation(async () => {
      const closed = isThere.then(() => ({ role: roles.shift() }));
      return {
        present: async () => undefined,
        onWillDismiss: () => closed,
        onDidDismiss: () => closed,
      } as never;
    });
    let failures = 0;
    answers['lock/tp1'] = () => (failures++, Response.json({}, { status: 500 }));
    const recorded = Promise.all(
      ['1', '2'].map((cardNumber) => cloud.record(TT_API_INTENTS.ADD_KEYCARD, { cardNumber }, 'own')),
    );
    await vi.waitFor(() => expect(failures).toBe(2));
    await new Promise((done) => setTimeout(done));
    answers['lock/tp1'] = () => Response.json({ cardId: 1 });
    answer();
    expect(await recorded).toHaveLength(2);
    expect(roles).toEqual([]);
  });

  it.each([
    ['what a lock has taken in', () => cloud.record(TT_API_INTENTS.ADD_KEYCARD, {}, 'own')],
    ['new keys that were refused once', () => cloud.keepNewKeys('own')],
  ])('records %s for the user whose lock it is alone, who may sign out meanwhile', async (_, record) => {
    const local = TestBed.inject(LocalService);
    answers['lock/tp1/log'] = () => Response.json({});
    answers['lock/tp1'] = () => Response.json({}, { status: 500 });
    await expect(cloud.keepKeys('l1', { UDid: 'l1', lockData: 'new' }, 'own')).rejects.toThrow();
    const senders: unknown[] = [];
    answers['lock/tp1'] = () => {
      senders.push(local.getUser()._id);
      if (senders.length > 1) return Response.json({});
      void local.forgetTokens();
      return Response.json({}, { status: 500 });
    };
    const recorded = record();
    await vi.waitFor(() => expect(local.getToken()).toBe(''));
    for (const _id of ['other', 'own']) {
      void local.setToken('a.b.c');
      local.setUser({ _id });
      TestBed.inject(LiveDevices).listed.next({ rooms: [], other_devices: [] });
      await new Promise((done) => setTimeout(done));
    }
    await recorded;
    expect(senders).toEqual(['own', 'own']);
  });

  it.each([
    ['the keys that it has given itself', 'new', true],
    ['older ones', 'old', false],
  ])('takes a lock that is refused for added when the home has it with %s', async (_, lockData, isAdded) => {
    const list = [{ lockMac: 'C4:D3:6A:00:00:65', lockData }];
    answers['lock/tp1'] = ({ intent }) =>
      intent === TT_API_INTENTS.ADD_LOCK ? Response.json({}, { status: 409 }) : Response.json({ list });
    const lock = { home_id: 'h1', lockData: 'new', lockAlias: 'Gate', device_id: 'c4d36a000065' };
    const added = cloud.addLock(lock, 'own', { isOpen: true }).then(
      () => true,
      () => false,
    );
    expect(await added).toBe(isAdded);
  });

  it('knows the new keys of a lock before the cloud does, and brings them there', async () => {
    const device = 'c4d36a000065';
    answers['lock/tp1'] = () => Response.json({}, { status: 500 });
    await expect(cloud.keepKeys(device, { UDid: 'l1', lockData: 'new' }, 'own')).rejects.toThrow();
    answers['lock/tp1/log'] = () => Response.json({});
    answers['lock/tp1'] = () =>
      Response.json({ list: [{ lockMac: 'C4:D3:6A:00:00:65', lockData: 'cloud' }] });
    expect(await cloud.findLock(device)).toMatchObject({ lockData: 'new' });
    await vi.waitFor(async () => expect(await cloud.findLock(device)).toMatchObject({ lockData: 'cloud' }));
  });

  it('brings the cloud the keys of a lock one after the other, and those that it has no second time', async () => {
    const uploads: string[] = [];
    let answer!: () => void;
    vi.stubGlobal('fetch', async (_: string, { body }: { body: string }) => {
      const { lockData } = JSON.parse(body);
      if (lockData) {
        uploads.push(lockData);
        await new Promise<void>((ok) => (answer = ok));
      }
      return Response.json({});
    });
    const keep = (lockData: string) => cloud.keepKeys('c4d36a000065', { UDid: 'l1', lockData }, 'own');
    const kept = ['first', 'second', 'third'].map(keep);
    await vi.waitFor(() => expect(uploads).toEqual(['third']));
    kept.push(keep('fourth'));
    answer();
    await vi.waitFor(() => expect(uploads).toEqual(['third', 'fourth']));
    answer();
    await Promise.all(kept);
    expect(uploads).toHaveLength(2);
  });

  it("brings the cloud the new keys of all locks in the user's homes as soon as the app is back online", async () => {
    const uploads: unknown[] = [];
    answers['lock/tp1/log'] = () => Response.json({});
    answers['lock/tp1'] = () => Response.error();
    const keep = (home_id: string) =>
      cloud.keepKeys(`lock in ${home_id}`, { home_id, UDid: 'l', lockData: `of ${home_id}` }, 'own');
    await Promise.allSettled(['left', 'h1', 'h2'].map(keep));
    TestBed.inject(LocalService).setUser({ _id: 'own', homes: ['h1', 'h2'] });
    answers['lock/tp1'] = (body) => (uploads.push(body), Response.json({}));
    TestBed.inject(LocalService).setInternetStatus('online');
    await vi.waitFor(() => expect(uploads).toMatchObject([{ lockData: 'of h1' }, { lockData: 'of h2' }]));
  });

  it("hands on the vendor's number of a failure", async () => {
    answers['gateway/tp1'] = () => Response.json({ code: -3002, message: 'Offline' }, { status: 400 });
    const asked = cloud.ask(TT_API_INTENTS.GATEWAY_LOCK, { UDid: 'l1' }, { silent: true });
    await expect(asked).rejects.toMatchObject({ status: 400, code: -3002 });
  });
});

import { TestBed } from '@angular/core/testing';
import { EventsService } from '../events.service';
import { LocalService } from '../local.service';
import { AlertService } from '../ui/alert.service';
import { LoaderService } from '../ui/loader.service';
import { ToastService } from '../ui/toast.service';
import { Requests } from './requests';

type Answer = [status: number, body?: unknown] | 'no network';

const reply = (name: string) => ({
  token: name,
  refresh_token: `${name}-refresh`,
  user: { _id: 'u1', default_home: 'h1' },
});

describe('Requests', () => {
  let requests: Requests;
  let local: LocalService;
  /** The backend: what it answers next, by path; a path without an answer left is refused loudly. */
  let answers: Record<string, Answer[]>;
  let sent: string[];
  let told: string[];

  beforeEach(async () => {
    localStorage.clear();
    vi.spyOn(console, 'warn').mockReturnValue();
    [answers, sent, told] = [{}, [], []];
    vi.stubGlobal('fetch', async (url: string, { headers, method }: RequestInit) => {
      const path = url.replace('http://backend.test/', '');
      const bearer = (headers as Record<string, string>)['Authorization']?.replace('Bearer ', ' as ') ?? '';
      sent.push(`${method} ${path}${bearer}`);
      const answer = answers[path.replace('api/v1/', '')]?.shift();
      if (!answer) throw new Error(`Nobody expected ${path}`);
      if (answer === 'no network') throw new TypeError('Failed to fetch');
      const [status, body] = answer;
      const text = body === '<html>' ? body : JSON.stringify(body);
      return new Response(text ?? null, { status });
    });
    const tell =
      (kind: string) =>
      async (...words: string[]) =>
        void told.push([kind, ...words].join(': '));
    TestBed.configureTestingModule({
      providers: [
        { provide: AlertService, useValue: { showAlert: tell('alert') } },
        { provide: ToastService, useValue: { bottomToast_Long: tell('toast') } },
        {
          provide: LoaderService,
          useValue: { showLoading: async () => undefined, dismiss: async () => undefined },
        },
      ],
    });
    local = TestBed.inject(LocalService);
    local.setInternetStatus('online');
    await local.setToken('old');
    await local.setRefreshToken('old-refresh');
    requests = TestBed.runInInjectionContext(() => new Requests());
    const events = TestBed.inject(EventsService);
    for (const topic of ['qevo_internet', 'relogin'] as const)
      events.subscribe(topic, (now) => told.push(`${topic}: ${now}`));
  });

  const get = (path: string, options = {}) =>
    new Promise<unknown>((done) =>
      requests.getData(path, done, ({ status }) => done(`failed ${status}`), options),
    );
  const post = (path: string, options = {}) =>
    new Promise<unknown>((done) =>
      requests.postData(path, {}, done, ({ status }) => done(`failed ${status}`), options),
    );

  it('refreshes an expired token once, for all that wait for it, and repeats them in order', async () => {
    answers = {
      'user/refresh_token': [[200, reply('new')]],
      a: [[401], [200, 'A']],
      b: [[401], [200, 'B']],
      c: [[403], [200, 'C']],
    };
    expect(await Promise.all([get('a'), get('b'), post('c')])).toEqual(['A', 'B', 'C']);
    expect(sent.slice(3)).toEqual([
      'POST api/v1/user/refresh_token as old',
      'GET api/v1/b as new',
      'POST api/v1/c as new',
      'GET api/v1/a as new',
    ]);
    expect(local.getUser().homes).toEqual([]);
    expect(told).toEqual([]);
  });

  it('uses tokens that came while a request was under way', async () => {
    let refuse = () => undefined as void;
    answers = {
      'user/refresh_token': [[200, reply('new')]],
      slow: [[401], [200, 'Slow']],
      quick: [[401], [200, 'Quick']],
    };
    const isRefused = new Promise<void>((done) => (refuse = done));
    const send = fetch;
    vi.stubGlobal('fetch', async (url: string, init: RequestInit) => {
      const answer = await send(url, init);
      if (url.endsWith('slow') && answer.status === 401) await isRefused;
      return answer;
    });
    const slow = get('slow');
    expect(await get('quick')).toBe('Quick');
    refuse();
    expect(await slow).toBe('Slow');
    expect(sent.filter((request) => request.includes('refresh_token'))).toHaveLength(1);
  });

  it.each<[string, send: typeof get, options: object, told: string[]]>([
    ['an order', post, {}, ['alert: Forbidden: "Not yours"']],
    ['an order whose sender tells of it', post, { silent: true }, []],
    ['an order sent as a read', get, { isOrder: true }, ['alert: Forbidden: "Not yours"']],
    ['a read', get, {}, ['toast: Sorry, Some error occured, Please Relogin.', 'relogin: false']],
  ])(
    'ends the session only for a read that new tokens do not help: %s',
    async (_, send, options, expected) => {
      const refusal: Answer = [403, { message: 'Not yours' }];
      answers = { 'user/refresh_token': [[200, reply('new')]], a: [refusal, refusal] };
      expect(await send('a', options)).toBe('failed 403');
      expect(told).toEqual(expected);
    },
  );

  it.each([
    ['tells that something of the home is not there', [200, { homes: ['h1'] }], ['alert: Not Found: "Gone"']],
    ['leaves it to others to tell that the home itself is gone', [200, { homes: [] }], []],
    ['signs nobody out who cannot be asked for', [503], ['alert: Not Found: "Gone"']],
  ])('%s', async (_, user, expected) => {
    local.setCurrentHome('h1');
    TestBed.inject(EventsService).subscribe(
      'renewed',
      () => local.getUser().homes!.length || local.session++,
    );
    answers = {
      'users/me': [user as Answer],
      'rooms?home=h1': [[404, { message: 'Gone' }]],
    };
    await get('rooms?home=h1');
    expect([told, local.getToken()]).toEqual([expected, 'old']);
  });

  it('ends the session once when the refresh is refused, and answers everybody', async () => {
    answers = { 'user/refresh_token': [[401]], a: [[401]], b: [[401]], c: [[401], [200, 'C']] };
    expect(await Promise.all([post('a'), get('b'), get('c')])).toEqual(Array(3).fill('failed 401'));
    expect([told, local.getToken()]).toEqual([['relogin: false'], '']);
  });

  it('leaves the session as it is when nobody answers the refresh, or what is repeated after it', async () => {
    answers = {
      'user/refresh_token': ['no network', [502], [200, reply('new')]],
      a: [[401], [401], [401], [503], [200, 'A']],
    };
    const outcomes = [await get('a'), await post('a'), await get('a'), await get('a')];
    expect(outcomes).toEqual(['failed 0', 'failed 502', 'failed 503', 'A']);
    expect(told).not.toContain('relogin: false');
  });

  it('keeps what an ended session asked for from the next one', async () => {
    answers = { a: [[200, 'A']], b: [[401]], 'user/refresh_token': [[200, reply('new')]] };
    const late = [get('a'), post('b')];
    await local.logout();
    expect(await Promise.all(late)).toEqual(['failed 401', 'failed 401']);
    expect([sent.join().includes('refresh_token'), told, local.getToken()]).toEqual([false, [], '']);
  });

  it('goes offline with the first request that finds no network, quietly, and back online once', async () => {
    answers = { a: ['no network', 'no network', [200, 1], [200, 2]] };
    expect([await get('a'), await get('a'), await get('a'), await get('a')]).toEqual([
      'failed 0',
      'failed 0',
      1,
      2,
    ]);
    expect(told).toEqual(['qevo_internet: offline', 'qevo_internet: online']);
  });

  it('stays online for a request that asked for it', async () => {
    answers = { a: ['no network'] };
    await get('a', { keepOnlineStatus: true });
    expect([told, local.getInternetStatus()]).toEqual([[], 'online']);
  });

  it('lets a phone that has woken find its network, and sends nothing twice that may have arrived', async () => {
    answers = { a: ['no network', [200, 'A']], b: ['no network', [200, 'B']], c: ['no network'] };
    TestBed.inject(EventsService).publish('__resumed');
    const read = await get('a');
    vi.spyOn(navigator, 'onLine', 'get').mockReturnValueOnce(false);
    expect([read, await post('b'), await post('c')]).toEqual(['A', 'B', 'failed 0']);
    expect([told, local.getInternetStatus()]).toEqual([['alert: Sorry!: Unknown Error Occured'], 'online']);
  });

  it('stays online when others were answered meanwhile, and tells who waits', async () => {
    answers = {
      slow: ['no network', 'no network'],
      'deviceevents/slow': ['no network'],
      quick: [[200], [200], [200]],
    };
    const send = fetch;
    vi.stubGlobal('fetch', async (url: string, init: RequestInit) => {
      if (url.endsWith('slow')) await get('quick');
      return send(url, init);
    });
    await get('slow');
    await get('slow', { loader: false });
    await post('deviceevents/slow', { loader: false });
    const alert = 'alert: Sorry!: Unknown Error Occured';
    expect([told, local.getInternetStatus()]).toEqual([[alert, alert], 'online']);
  });

  it.each<[string, Answer, string, object?]>([
    ['a', [424, { message: 'Off' }], 'alert: Device Unreachable: "Off"'],
    ['a', [400, { head: 'No', err: 'Taken' }], 'alert: "No": Taken'],
    ['a', [404], 'alert: Sorry!: Unknown Error Occured'],
    ['a', [502, '<html>'], 'alert: Sorry!: Unknown Error Occured'],
    ['a', [200, '<html>'], 'alert: Sorry!: Unknown Error Occured'],
    ['a', [422, { why: 1 }], 'alert: Sorry!: {"why":1}'],
    ['user/logout_v2', [401, { m: 1 }], 'alert: Unauthorized: {"m":1}'],
    ['user/authenticate_v2', [401, {}], '', { silent: true }],
  ])('tells of a refusal: %s answers %j', async (path, answer, alert, options) => {
    answers = { [path]: [answer] };
    expect(await post(path, options)).toBe(`failed ${answer[0]}`);
    expect(told.join()).toBe(alert);
  });

  it('takes an answer without content for an empty list where one was asked for', async () => {
    answers = { a: [[200], [200]] };
    expect([await get('a', { isList: true }), await get('a')]).toEqual([[], null]);
  });

  it('sends the sign-in family to the root without a token, all else below api/v1 with it', async () => {
    answers = { 'log/stack?a=1': [[200, 1]], 'oauth/code/jwt?state=x': [[200, 1]], 'users/me': [[200, 1]] };
    for (const path of Object.keys(answers)) await get(path);
    expect(sent).toEqual([
      'GET log/stack?a=1',
      'GET oauth/code/jwt?state=x as old',
      'GET api/v1/users/me as old',
    ]);
  });

  describe('with a cache', () => {
    const read = (type: string, answered: unknown[], options = {}) =>
      requests.getDataFromDb(
        'r?id=',
        'room1',
        type,
        (...answer) => answered.push(answer),
        undefined,
        options,
      );
    const settled = () => new Promise((resolve) => setTimeout(resolve, 50));
    const room = {
      switchAppliances: [{ _id: 'sw2' }, { _id: 'sw1', __v: 0, runn_hr: [1, 2, 3] }],
      devicesInfo: { '5ccf': { UDid: 'ud1' } },
    };

    it.each<[type: string, answer: object, kept: object]>([
      [
        'switches',
        room,
        { ...room, switchAppliances: [{ _id: 'switches_room1_sw2' }, { _id: 'switches_room1_sw1' }] },
      ],
      [
        'sboards',
        { rooms: [{ room_id: 'r1', devices: [1] }], other_devices: [{ _id: 'ud1' }] },
        {
          rooms: [{ _id: 'sboards_room1_r1', room_id: 'r1', devices: [1] }],
          other_devices: [{ _id: 'ud1' }],
        },
      ],
    ])('answers from the server, then offline from what was kept: %s', async (type, answer, kept) => {
      const before = structuredClone(answer);
      answers = { 'r?id=room1': [[200, answer]] };
      const answered: unknown[][] = [];
      read(type, answered);
      await settled();
      // The records are shown by then: keeping them must not touch them.
      expect(answered).toEqual([[before, 'server']]);

      local.setInternetStatus('offline');
      read(type, answered);
      await settled();
      expect(answered[1]).toEqual([kept]);
    });

    it.each<[type: string, answer: unknown, unfit: unknown[]]>([
      ['switches', { switchAppliances: [{ name: 'Lamp' }] }, [null, {}, [], 'text']],
      ['room', [{ rooms: [] }], [null, {}, 'text']],
      ['cams', [{ name: 'Porch' }], [{}, 'text']],
    ])('takes for a failure what is no list, and keeps what it has: %s', async (type, answer, unfit) => {
      answers = { 'r?id=room1': [answer, ...unfit].map((body) => [200, body]) };
      const answered: unknown[] = [];
      const failed = vi.fn();
      for (const _ of [answer, ...unfit]) {
        read(type, answered, { failed });
        await settled();
      }
      expect([answered.length, failed.mock.calls.length]).toEqual([1, unfit.length]);
      local.setInternetStatus('offline');
      read(type, answered);
      await settled();
      expect(answered[1]).toMatchObject([answer]);
    });

    it('answers first from the cache when asked to, an empty list included', async () => {
      answers = {
        'r?id=room1': [
          [200, [{ rooms: [] }]],
          [200, [{ rooms: [1] }]],
        ],
      };
      const answered: unknown[][] = [];
      read('room', answered, { cacheFirst: true });
      await settled();
      read('room', answered, { cacheFirst: true });
      await settled();
      expect(answered.map(([reply]) => reply)).toEqual([
        [],
        [{ rooms: [] }],
        [expect.objectContaining({ rooms: [] })],
        [{ rooms: [1] }],
      ]);
    });
  });
});

/*
 * Runs a real `DataService` against a simulated backend in a child process and compares each
 * request that arrives with a hand-written expectation. The backend is started and logged into
 * once; its address goes into the shared `build.BASE_URL`, which is put back at the end.
 * `everyCall` then reads ids from the simulated home and builds rows of method name, expected
 * request, arguments and body. For each row the simulator is reset, the method is called by name,
 * and the simulator's own log is searched for the expected request. Mismatches are collected and
 * reported together, after a check that the rows and the known calls name the same methods.
 */
import { spawn } from 'node:child_process';
import type { ChildProcess } from 'node:child_process';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { build } from '../../model/build-settings';
import type { HomeDevices, UserDevice } from '../../model/device';
import type { LoginReply } from '../../model/user';
import { LocalService } from '../local.service';
import { AlertService } from '../ui/alert.service';
import { LoaderService } from '../ui/loader.service';
import { ToastService } from '../ui/toast.service';
import { tables } from './cached-catalogues';
import { DataService } from './data.service';

/** A call, what it sends, what it is given, and its body where that isn't the first thing given. */
type Row = [name: string, sent: string, given?: unknown[], body?: unknown];
/**
 * One line of the simulator's log, as `simulator/log` returns it. The shape is taken on trust from
 * the JSON; nothing checks it at run time.
 */
interface LogEntry {
  /**
   * Tells requests from other entries; the comparison looks at those marked `request` and drops
   * the rest.
   */
  kind: string;
  method: string;
  /**
   * Holds the query string as well, and the `/api/v1/` prefix where the call has one, which the
   * comparison takes off.
   */
  path: string;
  /**
   * Missing for a call that sends nothing. Once turned into JSON inside an array, a missing body
   * and `null` look the same, so either one matches a row without a body.
   */
  body?: unknown;
  /**
   * The HTTP status the simulator answered with; 200 is expected unless `REFUSED` names another.
   */
  status: number;
}

/**
 * The moment at which `Date.now` is frozen for `DataService`. The TV guide calls put the current
 * time into their paths as `starttime`, so without a fixed value their rows could not be written
 * down in advance. The simulator is a process of its own and keeps its own clock.
 */
const NOW = 1_760_000_000_000;
/**
 * End of the query that the schedule, routine and workflow history rows expect. Only the 20 and
 * the 0 come from the arguments of those rows; the sorting is added by the calls themselves.
 */
const HISTORY = 'limit=20&offset=0&sortBy=createdAt&sortorder=-1';

// The tests share one simulator process and one login, so `beforeAll` has to finish before either
// can run.
describe('every call, against the simulated backend', () => {
  let simulator: ChildProcess;
  // Undefined until the login at the end of `beforeAll` has been answered, which is why `ask`
  // reads the token with `?.`.
  let login: LoginReply;

  beforeAll(async () => {
    // An `env` given to `spawn` replaces the whole environment, so the current one is copied first
    // and only `PORT` is changed. Port 0 is the usual way to ask the system for a free port; the
    // address really in use is read from the output below.
    const env = { ...process.env, PORT: '0' };
    // Starts the same Node binary that runs the tests, with `tsx` loaded so that it can run
    // TypeScript directly. The script path is relative, so the tests must be started from the
    // folder that holds `simulator`.
    simulator = spawn(process.execPath, ['--import', 'tsx', 'simulator/main.ts'], { env });
    // Gathers the text of both output streams. The address is searched for in it, and if the
    // process ends too early the whole text becomes the error message.
    let said = '';
    // Waits until the simulator prints its address, then points the shared settings at it. `ask`
    // joins this address and a path without adding a slash, so the printed address has to end with
    // one.
    build.BASE_URL = await new Promise((resolve, reject) => {
      const hear = (text: Buffer) => {
        said += text;
        // Without a match `exec` gives `null`, and the empty array then leaves `url` undefined, so
        // output that comes before the address is passed over. The pattern runs to the next white
        // space and so takes in port and final slash.
        const [url] = /http:\S+/.exec(said) ?? [];
        // Later output may match again, but a promise settles only once, so the first address
        // found is the one that stays.
        if (url) resolve(url);
      };
      // The streams exist because `spawn` pipes them by default; with another `stdio` setting they
      // could be `null` and the `!` would be wrong.
      simulator.stdout!.on('data', hear);
      // Error output is heard too, so a crash at start shows its stack trace in the rejected
      // promise.
      simulator.stderr!.on('data', hear);
      // Fails the setup at once if the process dies before printing an address, instead of waiting
      // for the 60 second limit. After the address has been found this rejection has no effect, so
      // the `kill` in `afterAll` causes no error.
      simulator.on('exit', () => reject(new Error(said)));
    });
    // Has to come after the address is set, since `ask` reads it. The reply supplies the bearer
    // token for `ask`, both tokens for `LocalService` and the user whose id the `getCameras` row
    // passes.
    login = await ask('user/authenticate_v2', { email: 'owner@example.com', password: 'light-switch' });
  }, 60_000);

  // Read while the `describe` body runs, which is before `beforeAll` is executed, so it still
  // holds the address from before the simulator took over.
  const usualBackend = build.BASE_URL;
  // Undoes everything that outlives a single test: the changed setting, the frozen clock, the
  // replaced `fetch` and the child process.
  afterAll(() => {
    build.BASE_URL = usualBackend;
    // Gives `Date.now` back its real behaviour.
    vi.restoreAllMocks();
    // Puts back the global `fetch`, which `restoreAllMocks` does not cover because it was replaced
    // with `stubGlobal`.
    vi.unstubAllGlobals();
    // Without this the simulator would go on running as a separate process after the tests are
    // done.
    simulator.kill();
  });

  // Talks to the simulator directly, bypassing `DataService`, for the login, for reading ids and
  // for the simulator's own `reset` and `log` paths. Paths start at the root, so callers that want
  // the API put `api/v1/` in front themselves.
  async function ask<T>(path: string, body?: object): Promise<T> {
    // A body makes the request a POST and its absence a GET. An empty object counts as a body, so
    // `ask('simulator/reset', {})` is a POST, while `ask('simulator/log')` is a GET with `body`
    // left undefined, as `fetch` rejects a GET that carries one.
    const answer = await fetch(build.BASE_URL + path, {
      method: body ? 'POST' : 'GET',
      headers: { Authorization: `Bearer ${login?.token}`, 'Content-Type': 'application/json' },
      body: body && JSON.stringify(body),
    });
    // The status is not looked at, so a refusal is returned like any other answer; the test of an
    // unknown path depends on that. The type `T` is the caller's claim and is not checked.
    return answer.json() as Promise<T>;
  }

  // A single test covers the whole list one call after another, since the rows share one simulator
  // and one log; hence the long time limit.
  it('goes out as it should and is understood', async () => {
    // Built before `dataService()` replaces `fetch` and freezes the clock, so the ids are read
    // with the real ones. The wrapper adds the prefix, which lets `everyCall` use the same short
    // paths as the rows.
    const rows = await everyCall((path) => ask(`api/v1/${path}`), login);
    // Keeps the list complete in both directions: a call added to the tables without a row fails
    // here, and so does a row whose name is neither in the tables nor in `OWN_RULES`. Sets are
    // compared because some calls have two rows, such as `getFaqs` with and without a group.
    expect(new Set(rows.map(([name]) => name))).toEqual(new Set([...Object.keys(tables), ...OWN_RULES]));

    // One instance serves all rows, so whatever it keeps in memory carries over from row to row;
    // the reset below concerns the simulator alone.
    const data = await dataService();
    // Mismatches are gathered rather than thrown, so one run shows all the calls that went wrong
    // and not just the first.
    const faults: unknown[] = [];
    // The expected body defaults to nothing for a GET and to the first argument otherwise. The
    // method in `sent` decides, not the name: `getAuthLogs` is a POST and expects its argument as
    // body, `postGetSensorDataOfADay` is a GET and expects none. A fourth element overrides this,
    // as for `postSetReminder`, where `action: 'add'` joins what was given.
    for (const [name, sent, given = [], body = sent.startsWith('GET') ? undefined : given[0]] of rows) {
      // Rows delete and change things, and later rows go on using the ids that were read once at
      // the start. `postDeleteHome`, for instance, comes long before the last row that names the
      // same home. The reset therefore has to be answered before each call, and those ids must
      // still be valid after it.
      await ask('simulator/reset', {});
      // Ends when either callback is called, because a refused call is a proper outcome for some
      // rows and the log, not the callback, decides whether a row passes. A method that calls
      // neither would hang here until the test times out.
      await new Promise((done) => {
        // Methods are looked up by their name as a string, which the class type doesn't allow;
        // hence the cast through `unknown`.
        const call = (data as unknown as Record<string, (...args: unknown[]) => void>)[name];
        // `call.call` keeps `this` bound to the service after the lookup. The two callbacks follow
        // directly on the given arguments, even where optional ones are left out:
        // `getProgramsForLater` receives three of its four and then `done` twice. A name that has
        // no method throws here, which rejects the promise and fails the test.
        call.call(data, ...given, done, done);
      });
      // Read only after the callback has fired, so the request and its status are already known to
      // the simulator.
      const log = await ask<LogEntry[]>('simulator/log');
      const requests = log.filter(({ kind }) => kind === 'request');
      // Only the first space is replaced, which is the one between method and path: `GET
      // homes/myhomes` becomes `GET /homes/myhomes`. Spaces inside a path are written as `%20` and
      // so stay as they are. The status is 200 unless the call is listed as refused, as
      // `postJoinRequest` is with 409.
      const wanted = [sent.replace(' ', ' /'), body, REFUSED[name] ?? 200];
      // Brings logged requests into the same three-part form. `/api/v1/homes/myhomes` becomes
      // `/homes/myhomes`, while a path without the prefix, such as `/user/logout_v2`, is
      // unchanged. A row therefore doesn't tell whether the prefix was sent.
      const got = requests.map(({ method, path, body, status }) => [
        `${method} ${path.replace('/api/v1/', '/')}`,
        body,
        status,
      ]);
      // One matching request is enough, so a call may send others besides it. Comparing as JSON
      // makes the order of keys matter: an expected body must list its fields in the order in
      // which they are sent. It also turns an undefined body into `null`, so `["GET
      // /opsupport",null,200]` is what both sides give for a call without one.
      if (!got.some((request) => JSON.stringify(request) === JSON.stringify(wanted)))
        faults.push({ name, wanted, got });
    }
    // Comparing with an empty list makes the failure message print name, expected request and
    // actual requests for each mismatch.
    expect(faults).toEqual([]);
  }, 60_000);

  // Shows that the simulator doesn't answer unknown paths as if they were fine, without which a
  // mistyped path could go unnoticed.
  it('is refused by name when the backend has no such path', async () => {
    // The message names method and path without the `api/v1/` prefix that was asked for.
    expect(await ask('api/v1/users/nobody')).toEqual({
      message: 'The simulated backend has no GET users/nobody',
    });
  });

  // Prepares a service that runs outside a browser and without a user interface. It changes the
  // global `fetch` and `Date.now` for the rest of the suite, until `afterAll` restores them, so
  // `ask` also goes through the replaced `fetch` from here on.
  async function dataService(): Promise<DataService> {
    // Has to be taken before the stub is set; otherwise the stub would call itself without end.
    const realFetch = fetch;
    // The page's abort signals are none of Node's.
    vi.stubGlobal('fetch', (url: string, { signal: _, ...request }: RequestInit = {}) =>
      realFetch(url, request),
    );
    // Makes `starttime=${Date.now()}` in the guide calls equal to the `NOW` written in their rows.
    vi.spyOn(Date, 'now').mockReturnValue(NOW);
    // Returns a promise, so code that awaits an alert, a loader or a toast goes on at once.
    const quiet = async () => undefined;
    // Only the three services that show something on screen are replaced. `LocalService` and the
    // others stay real, so the path from method call to request is the one the app uses.
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        { provide: AlertService, useValue: { showAlert: quiet } },
        { provide: LoaderService, useValue: { showLoading: quiet, dismiss: quiet } },
        { provide: ToastService, useValue: { bottomToast_Short: quiet } },
      ],
    });
    // The injector hands out one shared instance, so what is stored here is also what
    // `DataService` finds.
    const local = TestBed.inject(LocalService);
    // Status and both tokens are set before `DataService` is first asked for, so they are in place
    // from the moment it is created.
    local.setInternetStatus('online');
    // The session is the one `ask` uses, so the ids read by `everyCall` and the calls under test
    // belong to the same account.
    await local.setToken(login.token);
    await local.setRefreshToken(login.refresh_token);
    return TestBed.inject(DataService);
  }
});

/** Calls with rules of their own: methods of `DataService`, not rows of the tables. */
const OWN_RULES = [
  'getCameras',
  'getChannelGroupData',
  'getFullCodeSets',
  'getIrAppliances',
  'getProviderMap',
  'getRooms',
  'getSboardsFromDb',
  'getSboardsFromDb2',
  'getSwitchesInRoom',
  'postCookingSession',
  'postCreateHome',
  'postCreateSboard',
  'postDeleteSwitchBoard',
  'postGetDeviceWiseEnergyData',
  'postGetEnergyData',
  'postGetPowerData',
  'postGroupControl',
  'postOfflineSync',
  'postOperateLockWithDongle',
  'postSetReminder',
  'postSubmitChannelNumber',
  'postSwitchToChannel',
  'postSwitchToChannelFromNotification',
  'postTriggerCurtain',
  'postTriggerIr',
  'postTriggerSwitch',
  'postTriggerThermostat',
  'postUnsetReminder',
];

/** What the backend understands but has a reason to refuse. */
const REFUSED: Record<string, number> = {
  postApproveJoinRequest: 404,
  getQuitHome: 400,

  postDeleteRecipe: 404,
  postEditRecipe: 404,
  postJoinRequest: 409,
};

/**
 * A record of which only the id is known. Other fields read as `never`, which fits wherever a
 * value is expected, so `slot['programid']` can go into a row without a cast. That also means the
 * compiler won't notice a misspelt field.
 */
type Found = Record<string, never> & { _id: string };

/** The rows, with ids of what stands in the home. */
async function everyCall(read: <T>(path: string) => Promise<T>, { user }: LoginReply): Promise<Row[]> {
  // Fetches a list and returns its first record. Some paths answer with the list itself, others
  // with an object that holds it under a name: `first('opsupport')` takes `answer[0]`,
  // `first('surveyforms', 'surveys')` takes `answer.surveys[0]`.
  const first = async (path: string, list?: string) => {
    const answer = await read<Found[] & Record<string, Found[]>>(path);
    // An empty list gives `undefined`, and building the rows then fails at the first `_id` that is
    // read from it. The simulated data must therefore hold at least one record of each kind
    // fetched below.
    return (list ? answer[list] : answer)[0];
  };
  const homes = await read<{ _id: string; display_name: string; other_users: Found[] }[]>('homes/myhomes');
  // The `!` silences the compiler only; a home missing from the simulated data shows up as an
  // error when the result is taken apart.
  const homeNamed = (name: string) => homes.find(({ display_name }) => display_name === name)!;
  // The home that nearly everything below is read from; its id goes into the queries and most of
  // the rows that need a home.
  const { _id: home, other_users } = homeNamed('Green Villa');
  // Someone other than the prime user, needed by the `postRemoveUser` row, so the home must list
  // at least one.
  const [member] = other_users;
  // Devices come in two places: inside the room they stand in, and in `other_devices` next to the
  // rooms.
  const { rooms, other_devices } = await read<HomeDevices>(`userdevices/mydevices?home=${home}`);
  // Joins both places into one list so that a device can be found by name wherever it stands.
  // `Required` spares the checks on optional fields, for the compiler only; a field that is absent
  // is still undefined at run time.
  const devices = [...rooms.flatMap(({ devices }) => devices), ...other_devices] as Required<UserDevice>[];
  // Finds a device by its exact name. A renamed device in the simulated data gives `undefined`
  // here and an error where one of its fields is first read.
  const the = (name: string) => devices.find(({ device_name }) => device_name === name)!;
  // `map` also passes index and array, which `the` ignores as it takes one argument. The names on
  // the left must keep the order of the names in the list.
  const [board, blaster, kettle] = ['Living Room Board', 'IR Blaster', 'Tea Kettle'].map(the);
  // The dongle serves as the gateway of the lock in `postChangeGateway` and as its paired device
  // in `postPairedUDforADevice`.
  const [lock, dongle, bell] = ['Store Room Lock', 'Lock Dongle', 'Gate Bell'].map(the);
  // The first two switches of the board; together they show how `getSwitchesDetails` joins several
  // ids with an encoded comma, `%2C`.
  const [light, lamp] = board.switch_appliances;
  // Two room ids, in the order of the names. `empty` is used by `postDeleteRoom` alone, and the
  // other room rows use `room`.
  const [room, empty] = ['Living Room', 'Guest Room'].map(
    (name) => rooms.find(({ room_name }) => room_name === name)!.room_id,
  );
  // The routers are part of the home record, so the path is the home's own and `wifi_details`
  // picks the list from the answer.
  const router = await first(`homes/myhomes?id=${home}`, 'wifi_details');
  // This path and the next are the same; one answer carries scenes and routines under different
  // names.
  const scene = await first(`scenes/get?homeId=${home}`, 'scenes');
  // The key is spelt as the backend spells it, so correcting it here would find nothing.
  const routine = await first(`scenes/get?homeId=${home}`, 'scheduleScens');
  // Depends on `light`, so the first switch of the board must have a schedule in the simulated
  // data.
  const schedule = await first(`schedules/get?switch_appliance_id=${light._id}`);
  const group = await first(`workflows/get_groups?home_id=${home}`);
  // Depends on the group just read: the first group has to contain a workflow, or the workflow
  // rows can't be built.
  const workflow = await first(`workflows?workflow_group_id=${group._id}`);
  // Must have at least one entry in `geo_actions`, since `geoAction` takes the first.
  const geofence = await first(`geofence/all?home_id=${home}`);
  // Must have at least one entry in `workflow_actions`, since `sunAction` takes the first.
  const sunset = await first(`weatherAutomation?home_id=${home}`);
  const shortcut = await first(`usershortcuts?home=${home}`);
  // A group of devices controlled together, not to be confused with the workflow group above; its
  // id goes out as `group_control_id` for editing and deleting but as `groupControl_id` for
  // switching.
  const lights = await first(`group_control/groups?home_id=${home}`);
  const camera = await first(`camera?home_id=${home}`);
  // Also supplies the `remote_codeset` with which the two code set rows ask for the full set and
  // for its latest version.
  const tv = await first(`ir_appliances/myapps?home=${home}`, 'appliances');
  const remote = await first(`ir_appliances/customirremote?home=${home}`);
  const ticket = await first('opsupport');
  const survey = await first('surveyforms', 'surveys');
  // One programme is enough: its `_id` is used as `upid` and its `programid` for the other way of
  // asking for details.
  const slot = await first('epg/programs?limit=1&offset=0&languages=&programTypes=&queryType=current');
  const model = await first('qevodevicetype');
  // Sent back unchanged in the row that edits submitted channels, where the whole record is also
  // the expected body.
  const offer = await first('_channel_sub');

  // The space and the `&` are there on purpose: unencoded, the `&` would end the value early and
  // start a new parameter.
  const call = { qd_id: bell.qd_id, connection_id: 'c 1', session_id: 's&1' };
  // The encoded form is written by hand, `c 1` as `c%201` and `s&1` as `s%261`, so the encoding is
  // checked against something other than the code that does it.
  const callQuery = `qd_id=${bell.qd_id}&connection_id=c%201&session_id=s%261`;
  // The account that `beforeAll` logs in with, so account rows that use it concern an existing
  // user.
  const email = 'owner@example.com';
  // An address other than the owner's, for the rows about someone who signs up.
  const newcomer = { email: 'someone@example.com', name: 'Someone' };
  // A complete switch command for the first switch of the board. It is sent as it is by
  // `postTriggerSwitch` and inside an `actions` list by `postOfflineSync` and `postSyncActions`.
  const action = {
    device: board.qd_id,
    userdevice: board._id,
    switch_no: '1',
    switch_state: 1,
    key: NOW,
    mobId: '1',
    act_type: 'switch',
    id: light._id,
  };
  // An infrared command that names the blaster which sends it and the appliance it is meant for;
  // shared by `postTriggerIr` and `postSwitchToChannel`.
  const key = { device: blaster.qd_id, paired_ud: blaster._id, ir_app: tv._id, codes: '0x1,0x2' };
  // The hour up to `NOW`, 3,600,000 milliseconds. It is spread after `device_id` both in the
  // arguments and in the expected bodies, which keeps the keys in the same order. The three energy
  // and power rows give `device_id` as an array and expect the ids joined by a comma.
  const day = { timefrom: NOW - 3_600_000, timeto: NOW, interval: 'today' };
  // Has no `upid`, so `getProgramDetails` takes its other branch, and the missing `mainprogramid`
  // is expected as an empty value at the end of the path.
  const program = { programid: slot['programid'] };
  // Pairs the id of the place with one of its own actions; the rows that add, edit and delete an
  // action all send it.
  const geoAction = { geolocation: { _id: geofence._id, action: geofence['geo_actions'][0] } };
  // Shared by the rows that update and delete an action of a weather automation. The update goes
  // to the same path as a change to the automation itself, `weatherAutomation/update`.
  const sunAction = {
    _id: sunset._id,
    action: sunset['workflow_actions'][0],
    home_id: home,
    actionOnly: true,
  };
  // The fields a schedule and a timer have in common. `postCreateTimer` adds the infrared
  // appliance and goes to the same path as `postCreateSchedule`.
  const timed = { homeId: home, hour: 5, mins: 5, days: [], actionType: 'switchAction', id: light._id };

  // Paths are written exactly as they must arrive, with parameters in order and values encoded. A
  // call appears twice where its arguments choose between forms: `getTestCodeSets` by brand or
  // provider, `getCableProviders` with or without a place, `postSubmitChannels` to create or edit.
  // An argument left undefined may still leave its parameter behind, as `languages=` in
  // `getPrograms`, while `getFaqs` drops `group` altogether. A new call needs its row here, and
  // its name in `OWN_RULES` if it isn't in the tables.
  return [
    // Accounts
    ['postLogin', 'POST user/authenticate_v2', [{ email, password: 'light-switch' }]],
    ['postCheckUserExist', 'POST user/authenticate/checkUser_exists', [newcomer]],
    ['postRequestSignUp', 'POST user/authenticate/request_registration', [newcomer]],
    ['postSignUp', 'POST user/authenticate/registerv2', [{ ...newcomer, otp: '012345' }]],
    ['postRequestOtp', 'POST user/authenticate/forgot_otp', [{ email }]],
    [
      'postResetPass',
      'POST user/authenticate/reset_password',
      [{ email: 'new@example.com', otp: '012345', password: 'a' }],
    ],
    ['postResendOTP', 'POST user/authenticate/resend_otp', [{ purpose: 'forgot_password', email }]],
    ['postOtpForLogin', 'POST user/authenticate/partner_login', [{ email }]],
    ['postLoginByOtp', 'POST user/authenticate/partner_login/validate', [{ email, otp: '012345' }]],
    ['postReSendOtpForLogin', 'POST user/authenticate/partner_login/resend_otp', [{ email }]],
    [
      'postCreatePassword',
      'POST user/authenticate/partner_login_password',
      [{ email, otp: '012345', password: 'a' }],
    ],
    ['postLoginTypeCheck', 'POST user/authenticate/partner_login_type_check', [{ email }]],
    ['verifyTrueCallerUser', 'POST oauth/truecaller', [{ code: '1', code_verifier: '2', version: 3 }]],
    ['doGoogleLogin', 'POST user/authenticate/google', [{ id_token: 'identity' }]],
    ['postGetOauthAppFlip', 'POST oauth/code/jwt?state=something&response_type=code&client_type=1'],
    ['postLogout', 'POST user/logout_v2', [{ notification_id: 'n' }]],
    ['getUser', 'GET users/me'],
    ['putEditProfile', 'PUT users/me', [{ default_home: home }]],
    ['postSendOtp', 'POST users/send_otp', [{ otpTo: 'email', email }]],
    ['postUpdatePass', 'POST users/update_password', [{ old_password: 'no', new_password: 'a' }]],
    ['postDeleteUser', 'POST users/delete_account', [{}]],
    ['getAuthLogs', 'POST users/auth_logs', [{ timeFrom: 0, timeTo: NOW }]],

    // Homes and rooms
    ['getUserHomes', 'GET homes/myhomes?append=wifi_details,prim_user,other_users'],
    ['getAHomeBasic', `GET homes/myhomes?id=${home}`, [home]],
    ['getUserHomeIdsOnly', 'GET homes/myhomes?only_ids=true'],
    ['postCreateHome', 'POST homes/new', [{ display_name: 'Hut' }]],
    ['postEditHome', 'POST homes/myhomes', [{ home, display_name: 'Villa' }]],
    ['postDeleteHome', 'POST homes/myhomes/delete', [{ home }]],
    ['postCheckExisting', 'POST homes/check_existing', [{ name: 'Hut' }]],
    [
      'getSearchHome',
      'GET homes/search_home_for_join?searchstr=member%40example.com',
      ['member@example.com'],
    ],
    ['postJoinRequest', 'POST homes/request_join', [{ home }]],
    ['getJoinRequests', 'GET homes/my_home_join_requests'],
    ['postApproveJoinRequest', 'POST homes/my_home_join_requests', [{ req_id: 'r', status: 'confirm' }]],
    ['postAddUserToHome', 'POST homes/add_user_to_home', [{ home, user: 'new@example.com' }]],
    ['postRemoveUser', 'POST homes/remove_user', [{ home, user: member._id }]],
    [
      'postChangePrimeUser',
      'POST homes/change_prim_user',
      [{ home_id: home, new_user: 'member@example.com' }],
    ],
    ['getQuitHome', `GET homes/quit_home?home_id=${home}`, [home]],
    ['postTriggerLockHome', 'POST homes/trigger_away_mode', [{ home_id: home, mode: 1 }]],
    ['getMeshInfo', `GET homes/mesh_info?home_id=${home}`, [home]],
    ['postUpdateHomeMeshInfo', 'POST homes/update_mesh_info', [{ home_id: home, replaceNodes: 1 }]],
    ['postCreateWifiRouter', 'POST homes/wifi', [{ home, ssid: 'Attic', password: 'p' }]],
    ['postEditWifiRouter', 'POST homes/wifi', [{ id: router._id, ssid: 'Attic' }]],
    ['postDeleteWifiRouter', 'POST homes/wifi', [{ id: router._id }]],
    ['getUserRooms', 'GET rooms/allmyrooms'],
    ['getHomesRooms', `GET rooms/myrooms?home=${home}`, [home]],
    ['getRooms', `GET rooms/home_rooms?home=${home}`, [home]],
    ['postCreateRoom', 'POST rooms/new', [{ name: 'Attic', home, _id: home, room_type: 'other' }]],
    ['postEditRoom', 'POST rooms/myroom', [{ room, name: 'Lounge' }]],
    ['postDeleteRoom', 'POST rooms/myroom/delete', [{ room: empty }]],
    ['postLockRoom', 'POST rooms/set_away', [{ room_id: room, is_away: true }]],

    // Devices
    [
      'getSboards',
      `GET userdevices/mydevices?home=${home}&append=room%2Cswappliance`,
      [home, 'room,swappliance'],
    ],
    [
      'getSwitches',
      `GET userdevices/mydevices?home=${home}&append=room%2Cswappliance`,
      [home, 'room,swappliance'],
    ],
    ['getSboardsFromDb', `GET userdevices/mydevices?append=room,swappliance&home=${home}`, [home]],
    ['getSboardsFromDb2', `GET userdevices/mydevices?append=room,swappliance&home=${home}`, [home]],
    ['getCurtainsInRoom', `GET userdevices/get_curtains?room=${room}`, [room]],
    ['getSwitchesInRoom', `GET userdevices/byroom?room=${room}`, [room]],
    ['getUserDeviceRecord', `GET userdevices/device?userdevice=${board._id}`, [board._id]],
    [
      'getUserDeviceWarranty',
      `GET userdevices/userdevice?userdevice=${board._id}&append=warranty_information`,
      [board._id, 'warranty_information'],
    ],
    ['postCheckExistingDevice', 'POST userdevices/exists', [{ device_id: 'abc', homeId: home }]],
    ['postCheckExistingDevices', 'POST userdevices/exists_bulk', [{ device_ids: ['abc'] }]],
    [
      'postCreateSboard',
      'POST userdevices/new',
      [{ device: '5ccf7f0000ff', home, name: 'New', device_type: 'GANG1_BOX' }],
    ],
    ['postUpdateDeviceCs', 'POST userdevices/updatecs', [{ device_id: board.qd_id, cs: 'c' }]],
    ['postEditSwitchBoard', 'POST userdevices/userdevice', [{ id: board._id, device_name: 'Board' }]],
    ['postDeleteSwitchBoard', 'POST userdevices/userdevice/delete', [{ id: board._id }]],
    [
      'postChangeGateway',
      'POST userdevices/change_gateway',
      [{ device_id: lock.qd_id, gateway_qd_id: dongle.qd_id }],
    ],
    ['postEditSwitch', 'POST userdevices/switch', [{ id: light._id, name: 'Lamp' }]],
    ['postCreateSwitch', 'POST sboards/addswitch', [{ sboard_id: board._id, name: 'Spare' }]],
    ['postSaveLightPatterns', 'POST userdevices/switch', [{ id: light._id, patterns: [] }]],
    [
      'getSwitchesDetails',
      `GET userdevices/basic_switch_details?rooms=&switch_appliances=${light._id}%2C${lamp._id}`,
      [[light._id, lamp._id], undefined],
    ],
    ['getGeneralAppliances', 'GET userdevices/general_appliances'],
    ['getNonIotDevices', 'GET userdevices/non_iot_devices'],
    ['getCustomCommands', `GET userdevices/custom_commands?qd_id=${board.qd_id}`, [board.qd_id]],
    ['getDynamicAttributes', `GET userdevices/dynamic_attributes?ud_id=${board._id}`, [board._id]],
    [
      'getUserDeviceAdditionalSettings',
      `GET userdevices/feature_support?ask=led%2Cbuzzer&userDevice=${board._id}`,
      [board._id, 'led,buzzer'],
    ],
    [
      'saveUserDeviceAdditionalSettings',
      `GET userdevices/toggle_feature?feature=led&action=true&home_id=${home}&_id=${board._id}`,
      ['led', true, home, board._id],
    ],
    [
      'getCurrentDeviceConfig',
      `GET userdevices/current_device_config?home=${home}&device_id=${board._id}&appends=mqtt,wifi`,
      [home, board._id],
    ],
    [
      'getMainConfigMeta',
      `GET userdevices/get_config_keys?home=${home}&device_id=${board._id}&appends=mqtt,wifi`,
      [home, board._id],
    ],
    [
      'getSensorConfigMeta',
      `GET userdevices/get_config_keys?home=${home}&device_id=${board._id}&q=supported_sensors&version=2.4.1`,
      [home, board._id, '2.4.1'],
    ],
    ['getSensorConfigMeta2', 'GET userdevices/get_config_keys_av?q=supported_sensors'],
    [
      'saveFanSettings',
      `GET userdevices/setting_update?DPName=speed&DPValue=3&DPId=4&_id=${board._id}`,
      [{ DPName: 'speed', DPValue: 3, DPId: 4, _id: board._id }],
    ],
    ['getDeviceIPs', `GET userdevices/get_ips?home_id=${home}`, [home]],
    ['getDeviceFirmwareUpdates', `GET userdevices/mydevicefirmwareupdates?home=${home}`, [home]],
    ['postDeviceFirmwares', 'POST userdevices/devicefirmwarepolicy', [{ device_id: [board._id] }]],
    ['postDevicePolicy', 'POST userdevices/devicepolicy', [{ qd_id: board.qd_id }]],
    ['postUserDeviceHealth', 'POST userdevices/devicehealth', [{ device_id: board._id }]],
    [
      'getSwitchHistory',
      `GET userdevices/switch/history?switch_id=${light._id}&time=${NOW}&switch_no=1&qd_id=${board.qd_id}`,
      [light._id, NOW, 1, board.qd_id],
    ],
    [
      'getCurtainHistory',
      `GET userdevices/switch/history?time=${NOW}&switch_no=1&qd_id=${board.qd_id}`,
      [NOW, 1, board.qd_id],
    ],
    [
      'getCookingHistory',
      `GET userdevices/cooking/history?ud_id=${kettle._id}&time=${NOW}&switch_no=1&qd_id=${kettle.qd_id}`,
      [kettle._id, NOW, 1, kettle.qd_id],
    ],
    ['getSwitchEnergyDetails', `GET userdevices/switch_energy_details?switch_id=${light._id}`, [light._id]],
    [
      'postSwitchEnergyDetails',
      'POST userdevices/switch_energy_details',
      [{ switch_id: light._id, wattage: 9 }],
    ],
    [
      'postGetEnergyData',
      'POST userdevices/new_energy_data',
      [{ device_id: [board.qd_id, kettle.qd_id], ...day }],
      { device_id: `${board.qd_id},${kettle.qd_id}`, ...day },
    ],
    [
      'postGetPowerData',
      'POST userdevices/new_power_data',
      [{ device_id: [board.qd_id, kettle.qd_id], ...day }],
      { device_id: `${board.qd_id},${kettle.qd_id}`, ...day },
    ],
    [
      'postGetDeviceWiseEnergyData',
      'POST userdevices/devicewise_energy',
      [{ device_id: [board.qd_id, kettle.qd_id], ...day }],
      { device_id: `${board.qd_id},${kettle.qd_id}`, ...day },
    ],
    ['getDeviceDetails', `GET qevodevice/device_config?device_id=${board.qd_id}`, [board.qd_id]],
    ['getAllDevTypes', 'GET qevodevicetype'],
    ['getADevType', 'GET qevodevicetype?name=FAN', ['FAN']],
    ['getDeviceResetPattern', `GET qevodevicetype/reset_pattern?dev_type_id=${model._id}`, [model._id]],

    // Locks, partners and doorbells
    ['postLockSession', 'POST userdevices/lock/session', [{ action: 'start', device_id: lock.qd_id }]],
    [
      'postPairedUDforADevice',
      'POST userdevices/save_paired_ud',
      [{ device: lock._id, paired_ud: dongle._id }],
    ],
    [
      'postTongTongApi',
      'POST userdevices/lock/tp1',
      [{ intent: 4, home_id: home, UDid: the('Front Door')._id }],
    ],
    [
      'postTongGatewayApi',
      'POST userdevices/gateway/tp1',
      [{ intent: 19, home_id: home, UDid: the('Front Door')._id }],
    ],
    ['postTongUidApi', 'POST userdevices/gateway/init', [{ home_id: home }]],
    ['postTTLockEvents', 'POST userdevices/lock/tp1/log', [{ event: 1, qd_id: lock.qd_id }]],
    ['postTyApi', 'POST userdevices/tp2/go', [{ intent: 1, home_id: home }]],
    ['postSmartConfigInit', 'POST userdevices/smart_config', [{ device_ids: ['abc'], home_id: home }]],
    ['postSmartConfigGetPass', 'POST userdevices/smart_config_pass', [{ pass: 'secret' }]],
    ['postBlinkbDevice', 'POST userdevices/smart_config/blink', [{ device_id: 'abc', action: 'blink' }]],
    ['postGetQRHistoryData', 'POST userdevices/qr_video_history', [{ qd_id: bell.qd_id }]],
    [
      'postBlockQRClient',
      'POST userdevices/qr_block_client',
      [{ qd_id: bell.qd_id, client_id: 'v', action: 'block' }],
    ],
    ['getUserVideoCall', `GET userdevices/start_video_call?${callQuery}`, [call]],
    ['getVideoAnswer', `GET userdevices/video_call_answered?${callQuery}`, [call]],
    [
      'getUserVideoEndCall',
      `GET userdevices/end_video_call?${callQuery}&duration=1%3A12`,
      [{ ...call, duration: '1:12' }],
    ],
    [
      'getCustomNotification',
      'GET userdevices/custom_notification?custom_notification_id=offer',
      [{ custom_notification_id: 'offer' }],
    ],

    // Cameras, sensors and groups
    ['getCameras', `GET camera?home_id=${home}`, [home, user._id]],
    ['getCameraRecords', `GET camera?home_id=${home}`, [home]],
    ['postCreateCamera', 'POST camera/new', [{ home_id: home, name: 'Yard', url: '192.168.1.41' }]],
    ['postEditCamera', 'POST camera/edit', [{ camera_id: camera._id, name: 'Drive' }]],
    ['postDeleteCamera', 'POST camera/delete', [{ camera_id: camera._id, home_id: home }]],
    ['postEditCameraAccess', 'POST camera/toggle_access', [{ camera_id: camera._id, users: [] }]],
    [
      'getSensorData',
      `GET sensors/lastseen?qd_id=${blaster.qd_id}&sensor=gas_s%2Ctemp_s`,
      [{ qd_id: blaster.qd_id, sensor: 'gas_s,temp_s' }],
    ],
    [
      'postGetSensorDataOfADay',
      `GET sensors/stats?qd_id=${blaster.qd_id}&sensor=temp&datatype=points&starttime=1&endtime=2`,
      [{ qd_id: blaster.qd_id, sensor: 'temp', starttime: 1, endtime: 2 }],
    ],
    [
      'getSensorConfigSettings',
      `GET sensors/settings?qd_id=${blaster.qd_id}&device_id=${blaster._id}`,
      [blaster.qd_id, blaster._id],
    ],
    ['getGroupControls', `GET group_control/groups?home_id=${home}`, [home]],
    ['postCreateGroupControl', 'POST group_control/new', [{ home_id: home, name: 'Two', devices: [{}, {}] }]],
    ['postEditGroupControl', 'POST group_control/edit', [{ group_control_id: lights._id, name: 'All' }]],
    ['postDeleteGroupControlGroup', 'POST group_control/delete', [{ group_control_id: lights._id }]],
    ['postGroupControl', 'POST group_control', [{ groupControl_id: lights._id, switch_state: 0 }]],

    // Commands
    ['postTriggerSwitch', 'POST deviceevents/switch', [action]],
    ['postTriggerIr', 'POST deviceevents/ircustom', [key]],
    ['postSwitchToChannel', 'POST deviceevents/switch_to_channel', [key, undefined]],
    ['postOperateLockWithDongle', 'POST deviceevents/lock/operate', [{ command: 'LOCK', ud_id: lock._id }]],
    [
      'postTriggerCurtain',
      'POST deviceevents/curtain',
      [{ UDid: the('Balcony Curtain')._id, act_type: 'cart_up' }],
    ],
    ['postCalibrateCurtain', 'POST deviceevents/curtain_calib', [{ UDid: the('Balcony Curtain')._id }]],
    ['getDeviceAvailableOnline', 'GET deviceevents/is_online'],
    [
      'postTriggerThermostat',
      'POST deviceevents/thermostat',
      [{ UDid: the('Bedroom Thermostat')._id, act: 1, val: 22 }],
    ],
    ['postTriggerPower', 'POST deviceevents/device/toggle', [{ udId: board._id, action: 1 }]],
    [
      'postChangeLightsColor',
      'POST deviceevents/light_actions',
      [{ ud_id: the('Headboard Strip')._id, type: 'STOP_PATTERNS' }],
    ],
    ['postRPCFeature', 'POST deviceevents/rpc', [{ qd_id: board.qd_id, action: 'reset' }]],
    ['postRPCBleMeshGateway', 'POST deviceevents/rpc/blegateway', [{ qd_id: the('Mesh Gateway').qd_id }]],
    ['postSendSensorConfig', 'POST deviceevents/config', [{ device_id: board._id, config: {} }]],
    [
      'postAutoTurnOffSwitch',
      'POST deviceevents/auto_off',
      [{ switchapp_id: light._id, status: true, time: 5 }],
    ],
    [
      'postCreateCancelTimer',
      'POST deviceevents/switch_timer',
      [{ switch_app_id: light._id, ud_id: board._id, switch_timer_status: true, switch_timer_time: 10 }],
    ],
    ['postTurnOffRoom', 'POST deviceevents/turnoff_room', [{ room }]],
    [
      'postSaveReorderedList',
      'POST deviceevents/update_apl_position',
      [{ list: [], type: 'room', home_id: home }],
    ],
    ['postOfflineSync', 'POST deviceevents/offline_sync', [{ actions: [action] }]],
    ['postSyncActions', 'POST deviceevents/offline_sync', [{ actions: [action] }]],
    [
      'postSendOfflineKey',
      'POST deviceevents/lock/send_offline_key',
      [{ device: lock.qd_id, dongle: dongle.qd_id, key: '…' }],
    ],
    [
      'getCookingSession',
      `GET deviceevents/cooking/session?qd_id=${kettle.qd_id}&userdevice=${kettle._id}`,
      [{ qd_id: kettle.qd_id, UDid: kettle._id }],
    ],
    [
      'postCookingSession',
      'POST deviceevents/cooking/session',
      [{ userdevice: kettle._id, status: 0, type: 1 }],
    ],
    [
      'postGetDefaultRecipes',
      'POST deviceevents/cooking/get_default_recipes',
      [kettle.qd_id],
      { qd_id: kettle.qd_id },
    ],
    ['postEditRecipe', 'POST deviceevents/recipe/edit', [{ id: 'r', custom_name: 'Chai' }]],
    ['postDeleteRecipe', 'POST deviceevents/recipe/delete', [{ id: 'r' }]],
    ['postTriggerDfworkflows', 'POST deviceevents/defaultWorkflows', [{ device_id: board._id }]],
    ['postEnableDisableWfs', 'POST deviceevents/enableDisableWfs', [{ device_id: board._id }]],

    // Scenes, routines and schedules
    ['getAllScenes', `GET scenes/get?homeId=${home}`, [home]],
    ['postCreateScene', 'POST scenes/create', [{ homeId: home, sceneName: 'Dinner', actions: [] }]],
    ['postEditScene', 'POST scenes/edit', [{ sceneId: scene._id, sceneName: 'Dinner' }]],
    ['postDeleteScene', 'POST scenes/delete', [{ sceneId: scene._id }]],
    ['postTriggerScene', 'POST scenes/trigger', [{ sceneId: scene._id }]],
    [
      'postCreateRoutine',
      'POST scheduleScenes/create',
      [{ homeId: home, scheduleSceneName: 'Dawn', actions: [] }],
    ],
    ['postEditRoutine', 'POST scheduleScenes/edit', [{ scheduleSceneId: routine._id, hour: 6 }]],
    ['postDeleteRoutine', 'POST scheduleScenes/delete', [{ scheduleSceneId: routine._id }]],
    [
      'postTriggerRoutine',
      'POST scheduleScenes/triggerActive',
      [{ scheduleSceneId: routine._id, isActive: false }],
    ],
    ['getSchedules', `GET schedules/get?switch_appliance_id=${light._id}`, ['switch', light._id]],
    [
      'getSchedules',
      `GET schedules/get?curtain_appliance_id=${light._id}&switch_no=2`,
      ['curtain', light._id, 2],
    ],
    ['getSchedulesOfASwitch', `GET schedules/get?switch_appliance_id=${light._id}`, [light._id]],
    ['getAcTimer', `GET schedules/get?ir_appliance_id=${tv._id}`, [tv._id]],
    ['getAllSchedulesRoutines', `GET schedules/getAllSchedulesRoutines?home_id=${home}`, [home]],
    ['postCreateSchedule', 'POST schedules/create', [timed]],
    ['postCreateTimer', 'POST schedules/create', [{ ...timed, ir_appliance_id: tv._id }]],
    ['postEditSchedule', 'POST schedules/edit', [{ scheduleId: schedule._id, hour: '07', mins: '05' }]],
    [
      'postTriggerActiveSchedule',
      'POST schedules/triggerActive',
      [{ scheduleId: schedule._id, isActive: false }],
    ],
    ['postDeleteSchedule', 'POST schedules/delete', [{ scheduleId: schedule._id }]],
    ['postDeleteTimer', 'POST schedules/delete', [{ scheduleId: schedule._id }]],
    [
      'postDismissSchedule',
      'POST schedules/dismiss_schedule',
      [{ schedule_id: schedule._id, is_cancelled: true }],
    ],
    ['getScheduleHistory', `GET schedules/history?id=${schedule._id}&${HISTORY}`, [schedule._id, 20, 0]],
    ['getRoutineHistory', `GET scheduleScenes/history?id=${routine._id}&${HISTORY}`, [routine._id, 20, 0]],

    // Workflows, places and the sun
    ['getAllWorkflowGroups', `GET workflows/get_groups?home_id=${home}`, [home]],
    ['getAllWorkflows', `GET workflows?workflow_group_id=${group._id}`, [group._id]],
    ['getAllWorkflowsOnADevice', `GET workflows?device_id=${board._id}`, [board._id]],
    [
      'postCreateWorkflowGroup',
      'POST workflows/new_group',
      [{ home_id: home, name: 'Day', starts_at: 600, ends_at: 1800 }],
    ],
    ['postEditWorkflowGroup', 'POST workflows/edit_group', [{ group: group._id, name: 'Night' }]],
    ['postDeleteWorkflowGroup', 'POST workflows/delete_group', [{ group: group._id }]],
    [
      'postCreateWorkflow',
      'POST workflows/new',
      [{ device_id: board._id, workflow: { w_type: 'switch_equal' } }],
    ],
    ['postEditWorkflow', 'POST workflows', [{ workflow_id: workflow._id, workflow: { enabled: false } }]],
    ['postDeleteWorkflow', 'POST workflows/delete', [{ workflow_id: workflow._id }]],
    [
      'getWorkflowHistory',
      `GET workflows/history?workflow=${workflow._id}&${HISTORY}`,
      [workflow._id, 20, 0],
    ],
    ['getAllGeoLocations', `GET geofence/all?home_id=${home}`, [home]],
    ['getAllGeoActions', `GET geofence?geo_id=${geofence._id}`, [geofence._id]],
    [
      'postCreateGeoLocation',
      'POST geofence/add',
      [{ home_id: home, name: 'Away', radius: 100, transitionType: 2, latitude: 1, longitude: 2 }],
    ],
    ['postEditGeoFence', 'POST geofence/edit', [{ id: geofence._id, enabled: false }]],
    ['postDeleteGeolocation', 'POST geofence/delete', [{ geolocation_id: geofence._id }]],
    ['postCreateGeoActions', 'POST geofence/geoaction/add', [geoAction]],
    ['postEditGeoActions', 'POST geofence/geoaction/edit', [geoAction]],
    ['postDeleteGeoAction', 'POST geofence/geoaction/delete', [geoAction]],
    ['getAllWeatherAutomations', `GET weatherAutomation?home_id=${home}`, [home]],
    ['createWeatherAutomation', 'POST weatherAutomation', [{ home_id: home, event_type: 1, offset: 0 }]],
    ['updateWeatherAutomation', 'POST weatherAutomation/update', [{ _id: sunset._id, enabled: false }]],
    ['updateWeatherAutomationWorkflowAction', 'POST weatherAutomation/update', [sunAction]],
    ['deleteWeatherAutomationWorkflowAction', 'POST weatherAutomation/delete', [sunAction]],
    ['getUserShortcuts', `GET usershortcuts?home=${home}`, [home]],
    ['postCreateUserShortcuts', 'POST usershortcuts/new', [{ home, type: 'scene', scene: scene._id }]],
    ['postDeleteUserShortcuts', 'POST usershortcuts/delete', [{ id: shortcut._id }]],

    // Remotes
    [
      'getIrAppliances',
      `GET ir_appliances/myapps?append=paired_ud,room_id,paired_appliance&home=${home}`,
      [home],
    ],
    [
      'postCreateIrApp',
      'POST ir_appliances/new',
      [{ home, name: 'Radio', type: 'TV', room, paired_ud: blaster._id }],
    ],
    ['postEditIrApp', 'POST ir_appliances/myapps', [{ id: tv._id, name: 'Big TV' }]],
    ['postDeleteIrApp', 'POST ir_appliances/myapps/delete', [{ id: tv._id }]],
    ['getCustomRemote', `GET ir_appliances/customirremote?home=${home}`, [home]],
    [
      'getCustomRemoteinDetail',
      `GET ir_appliances/customirremote?home=${home}&id=${remote._id}`,
      [home, remote._id],
    ],
    [
      'postCreateCustomRemote',
      'POST ir_appliances/customirremote/new',
      [{ home_id: home, name: 'Mine', buttons: [] }],
    ],
    [
      'postEditCustomRemote',
      'POST ir_appliances/customirremote',
      [{ _id: remote._id, home_id: home, name: '' }],
    ],
    ['getBrands', 'GET appliances/type/Set%20Top%20Box', ['Set Top Box']],
    ['getTestCodeSets', 'GET appliances/test_codeset?brand=A%26B&type=TV', ['TV', { brand: 'A&B' }]],
    ['getTestCodeSets', 'GET appliances/test_codeset?stb_provider=7&type=TV', ['TV', { provider: '7' }]],
    ['getSubmittedRemotes', 'GET _remote_sub'],
    ['postSubmitRemote', 'POST _remote_sub/create', [{ name: 'Projector' }]],
    ['getFullCodeSets', `GET codesets?id=${tv['remote_codeset']}`, [tv['remote_codeset']]],
    [
      'getLatestCodesetVersion',
      `GET codesets/latest_version?id=${tv['remote_codeset']}`,
      [tv['remote_codeset']],
    ],
    [
      'getCableProviders',
      'GET epg/searchProviders?searchString=sky&city=Kochi&country=India&limit=10&offset=0',
      ['sky', { city: 'Kochi', country: 'India' }, 10, 0],
    ],
    ['getCableProviders', 'GET epg/searchProviders?searchString=sky&limit=10&offset=0', ['sky', {}, 10, 0]],
    ['getMajorCableProviders', 'GET epg/major_providers'],
    ['getProviderCountries', 'GET epg/get_country'],
    ['getProviderCities', 'GET epg/get_city?country=India', ['India']],

    // The TV guide
    [
      'getPrograms',
      `GET epg/programs?limit=20&offset=0&languages=&programTypes=News&starttime=${NOW}&queryType=current&sortby=popularity`,
      [20, 0, undefined, 'News'],
    ],
    [
      'getProgramsForLater',
      `GET epg/programs?limit=20&offset=0&languages=Hindi%2CTamil&programTypes=&starttime=${NOW}&queryType=later`,
      [20, 0, 'Hindi,Tamil'],
    ],
    [
      'getChannelPrograms',
      `GET epg/programs?limit=20&offset=0&channelid=ch101&starttime=${NOW}&queryType=all&sortby=starttime`,
      [20, 0, 'ch101'],
    ],
    ['getProgramDetails', `GET epg/programs?upid=${slot._id}`, [{ upid: slot._id }]],
    ['getProgramDetails', `GET epg/programs?programid=${slot['programid']}&mainprogramid=`, [program]],
    ['getSearchPrograms', 'GET epg/searchProgrammes/?searchString=Tom%20%26%20Jerry', ['Tom & Jerry']],
    ['getSearchChannels', 'GET epg/searchChannel?searchString=news', ['news']],
    ['getCurrentProgramsOnFav', 'GET epg/programs_playing_favch'],
    ['getFavPrograms', 'GET epg/program_fav?type=info', ['info']],
    ['postEditFavPrograms', 'POST epg/program_fav', [{ ...program, action: 'add' }]],
    ['getFavChannels', 'GET users/fav_channels'],
    ['postEditFavChannels', 'POST users/fav_channels', [{ channel_id: 'ch115', action: 'add' }]],
    ['getReminders', `GET epg/my_reminders?ir_appliance_id=${tv._id}`, [tv._id]],
    ['postSetReminder', 'POST epg/reminder', [program], { ...program, action: 'add' }],
    ['postUnsetReminder', 'POST epg/reminder', [program], { ...program, action: 'remove' }],
    ['postSwitchToChannelFromNotification', 'POST epg/watch_now', [{ device: blaster.qd_id }]],
    ['getRecordingStaus', `GET epg/record_enabled?program_id=p&starttime=${NOW}`, ['p', NOW]],
    ['postRecordProgram', 'POST epg/record', [{ program_id: 'p' }]],
    ['postCancelProgramRecording', 'POST epg/record_cancel', [{ program_id: 'p' }]],
    ['getUserRating', 'GET epg/user_rating?programid=p', ['p']],
    ['postSubmitUserRating', 'POST epg/user_rating', [{ programid: 'p', rating: 4 }]],
    ['getSubmittedChannels', 'GET _channel_sub'],
    ['postSubmitChannels', 'POST _channel_sub/create', [false, { channels: [] }], { channels: [] }],
    ['postSubmitChannels', 'POST _channel_sub/edit', [true, offer], offer],
    ['postLogSwitchToChannel', 'POST analytics/epg', [{ channel: null }]],
    ['getChannelGroupData', 'GET epg/channelMeta?limit=1000&offset=2'],
    ['getLatestChannelMetaVersion', 'GET epg/channelMeta_latest_version'],
    ['getProviderMap', 'GET epg/provider_channel_map?provider_id=sky-hd', ['sky-hd']],
    [
      'getLatestProviderMapVersion',
      'GET epg/provider_channel_map_latest_version?provider_id=sky-hd',
      ['sky-hd'],
    ],
    [
      'postSubmitChannelNumber',
      'POST requestchannel/new',
      [{ provider_id: 'sky-hd', channel_id: 'ch101', channel_no: '7' }],
    ],

    // Notifications, linked accounts and support
    ['getAllNotifications', 'GET notifications/get_all?offset=0&limit=20', [0, 20]],
    ['getUnseenNotifications', 'GET notifications/get_unseen_notif_count'],
    ['getMarkAllNotificationsAsRead', 'GET notifications/mark_all_as_read'],
    ['postSetNotificationSeen', 'POST notifications/change_notif_seen', [{ notifications: [] }]],
    ['sendTestNotification', 'GET notifications/send_test_notification'],
    ['getNotificationTypes', 'GET users/get_notification_types'],
    ['getUserNotificationTypes', 'GET users/get_notification_pref'],
    ['postSetUserNotificationTypes', 'POST users/set_notification_pref', [{ notification_pref: [] }]],
    ['getNotificationStatus', 'GET users/get_show_notifications'],
    ['postEnableNotifications', 'POST users/start_all_notifications', [], {}],
    ['postDisableNotifications', 'POST users/stop_all_notifications', [], {}],
    ['getCheckGoogleLinkStatus', 'GET users/status/google'],
    ['postLinkGoogleAccount', 'POST users/link/google', [{ code: 'c' }]],
    ['postUnlinkGoogleAccount', 'POST users/unlink/google', [{}]],
    ['getAllTickets', 'GET opsupport'],
    ['getOneTicket', `GET opsupport/ticket?id=${ticket._id}`, [ticket._id]],
    ['postCreateTicket', 'POST opsupport/new', [{ title: 'Help', ticket_type: 'software' }]],
    ['getTicketConversation', `GET opsupport/conversation?ticket_id=${ticket._id}`, [ticket._id]],
    [
      'postCommentInTicketConversation',
      'POST opsupport/comment',
      [{ ticket_id: ticket._id, message: 'Hello' }],
    ],
    ['postSendTicketFeedback', 'POST opsupport/feedback', [{ ticket_no: ticket._id, rating: 5 }]],
    ['getFaqs', 'GET faq/get_range?limit=10&offset=0', [undefined, 10, 0]],
    ['getFaqs', 'GET faq/get_range?limit=10&offset=0&group=Devices', ['Devices', 10, 0]],
    ['getFaqCategories', 'GET faq/get_categories'],
    ['postSearchFaqs', 'POST faq/search', [{ search_string: 'how' }]],
    ['postSendFeedback', 'POST feedback/new', [{ user_comment: 'Good' }]],
    ['getSurveyForms', 'GET surveyforms'],
    ['checkSurveyForms', `GET surveyanswer/search?survey_id=${survey._id}`, [survey._id]],
    ['postReportErr', 'POST log/stack', [{ stack: 'Oops' }]],
    ['postsubmitSurveyForm', 'POST surveyanswer/new', [{ survey_id: survey._id, answers: [] }]],
  ];
}

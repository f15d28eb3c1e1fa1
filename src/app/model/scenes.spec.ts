/*
 * Choices that stand on rooms are composed into actions, and composed actions are read back into
 * choices on bare rooms. The small builders make one board with its channels, or one remote, and
 * their fixed ids let stored actions find the same items in rooms built anew. What matters most is
 * the round trip: composing, storing, restoring and composing again must give equal actions. The
 * remaining cases cover kept actions, moved and passed times, and badges.
 */
import type { SwitchType } from './device';
import {
  actionBadge,
  changedItems,
  composeActions,
  fileRemotes,
  itemsOf,
  keptActions,
  movedActions,
  restoreChoices,
  routineProgress,
  storedActions,
} from './scenes';
import type {
  Composition,
  RemoteChoice,
  RoutineRecord,
  SceneAction,
  SceneRoom,
  SwitchChoice,
} from './scenes';
import { textToTime, timeToText } from './time';

const DAYS = [1, 5];

/**
 * The id comes from the type, so a room can hold one channel of each type here; two of a type
 * would share their stored actions.
 */
const channel = (switch_type: SwitchType, choice: Partial<SwitchChoice> = {}): SwitchChoice => ({
  _id: `a-${switch_type}`,
  name: switch_type,
  switch_no: 2,
  switch_type,
  device_id: 'board',
  UDid: 'ud',
  ...choice,
});

/**
 * Room "others" is sent as a `room_id` of null. `more` lands on the device itself, which is how
 * the board becomes a curtain motor with choices of its own.
 */
const roomWith = (channels: SwitchChoice[], more: Partial<SceneRoom['devices'][number]> = {}): SceneRoom => ({
  room_id: 'others',
  devices: [
    {
      _id: 'ud',
      qd_id: 'board',
      device_name: 'Board',
      device_type: 'GANG4_BOX',
      switch_appliances: channels,
      ...more,
    },
  ],
});

/**
 * Actions name this remote "ac1", the end of its `_id`, and stored actions are looked up by that
 * shorter id.
 */
const remote = (choice: Partial<RemoteChoice> = {}): RemoteChoice => ({
  _id: 'remote_meta_home_ac1',
  name: 'AC',
  type: 'Air Conditioner',
  room_id: { _id: 'bedroom', name: 'Bedroom' },
  paired_ud: { _id: 'blaster', qd_id: 'dome' },
  ...choice,
});

const chosen = { select_toggle: true, state_toggle: true };
/**
 * `more` goes into the schedule entry, not onto the item: a timed item takes its state and light
 * from each entry, while delay, dimmer level and temperature stay on the item.
 */
const at = (time: string, more = {}) => ({
  select_toggle: true,
  scheduleList: [{ time, state: true, ...more }],
});
const command = { act_type: 'switch', actionType: 'switchAction' };

describe('what a choice is sent as', () => {
  // Each row names only the properties that matter to it, as the match ignores others. Without
  // `dimming_steps`, level 3 is sent as 60, so a level is worth 20; with three steps, level 1 is
  // 100 / 3. With `days` given, only `scheduleList` is used: the curtain's `state` of true becomes
  // "cart_up" and its `switch_state` null, and 21:40 is split into hour 21 and 40 minutes.
  it.each<[string, SwitchChoice, Composition, object[]]>([
    [
      'a switch',
      channel('toggle', chosen),
      {},
      [{ ...command, switch_state: 1, switch_no: 2, room_id: null }],
    ],
    ['a switch not chosen', channel('toggle', { state_toggle: true }), {}, []],
    [
      'a dimmer on: its level first',
      channel('regulator', { ...chosen, state_dimm_value: 3 }),
      {},
      [
        { act_type: 'regulate', switch_state: 1, dimm_value: 60 },
        { act_type: 'switch', switch_state: 1, dimm_value: 60 },
      ],
    ],
    [
      'a dimmer off',
      channel('regulator', { select_toggle: true, state_dimm_value: 1, dimming_steps: 3 }),
      {},
      [{ act_type: 'switch', switch_state: 0, dimm_value: 100 / 3 }],
    ],
    [
      'a coloured light: switched on first',
      channel('color', { ...chosen, act_type: 'color', state_color_value: '#ff8800' }),
      {},
      [
        { ...command, switch_state: 1 },
        { act_type: 'color', actionType: 'colorAction', color_value: '#ff8800' },
      ],
    ],
    [
      'a coloured light off: nothing but that',
      channel('color', { select_toggle: true, act_type: 'color', state_color_value: '#ff8800' }),
      {},
      [{ ...command, switch_state: 0 }],
    ],
    [
      'a curtain',
      channel('curtain', { select_toggle: true, state_action: 'cart_down' }),
      {},
      [{ act_type: 'curtain', actionType: 'curtainAction', type: 'curtain', curtain_action: 'cart_down' }],
    ],
    [
      'a timed curtain',
      channel('curtain', at('06:05')),
      { days: DAYS },
      [{ curtain_action: 'cart_up', switch_state: null, hour: 6, mins: 5, days: DAYS, isRepeat: true }],
    ],
    [
      'a timed white',
      channel('color', at('21:40', { act_type: 'brightness', state_brightness_value: 90 })),
      { days: DAYS },
      [
        { ...command, switch_state: 1, hour: 21 },
        { actionType: 'brightnessAction', white_channel: 1, brightness_value: 90, mins: 40 },
      ],
    ],
  ])('%s', (_, choice, composition, expected) => {
    const { actions, no_of_apps } = composeActions([roomWith([choice])], composition);
    expect(actions).toMatchObject(expected);
    expect(actions).toHaveLength(expected.length);
    // A dimmer or light that takes two actions is still one appliance, and one that isn't selected
    // counts for none.
    expect(no_of_apps).toBe(expected.length ? 1 : 0);
  });

  // The temperature stays on the remote either way, but `irAction` copies it only when the power
  // is on.
  it.each(['POWER_ON', 'POWER_OFF'] as const)('a temperature only with %s', (state_toggle) => {
    const ac = remote({ select_toggle: true, state_toggle, isTemperatureAction: true, temperature: 17 });
    const rooms: SceneRoom[] = [];
    fileRemotes(rooms, [ac]);
    const [{ temperature }] = composeActions(rooms, {}).actions;
    expect(temperature).toBe(state_toggle === 'POWER_ON' ? 17 : undefined);
  });

  // The second remote is dropped while composing, as no blaster can send for it. The third never
  // gets that far, because `fileRemotes` passes over a remote without a room. "OFF" in `power_set`
  // is there because the action is timed and the type is an air conditioner.
  it('a remote, by the id that the server knows, and only with a blaster', () => {
    const rooms: SceneRoom[] = [];
    fileRemotes(rooms, [
      remote({ ...at('07:00', { state_toggle: 'POWER_OFF' }) }),
      remote({ ...at('07:00'), paired_ud: null }),
      remote({ ...at('07:00'), room_id: null }),
    ]);
    const { actions, no_of_apps } = composeActions(rooms, { days: DAYS });
    expect(no_of_apps).toBe(1);
    expect(actions).toMatchObject([
      { UDid: 'blaster', ir_appliance: 'ac1', ir_action: 'POWER_OFF', power_set: 'OFF', room_id: 'bedroom' },
    ]);
  });
});

describe('an edited scene or routine', () => {
  const everything = (isTimed: boolean) => {
    // Timed, the extra choices belong to the entry at 07:30; otherwise they stand on the item.
    // Delay and dimmer level are therefore added outside this call.
    const choice = (more = {}) => (isTimed ? at('07:30', more) : { ...chosen, ...more });
    const channels = [
      channel('toggle', { ...choice(), isDelayedAction: true, delayInSeconds: 15 }),
      channel('regulator', { ...choice(), state_dimm_value: 5 }),
      channel(
        'color',
        choice({ act_type: 'www', state_kelvin_value: 'K3000', state_kelvin_color: '#ffd9b0' }),
      ),
      channel('curtain', choice(isTimed ? {} : { state_action: 'cart_down' })),
    ];
    // The motor has no `switch_appliance_id`, so its stored action is found by the device id "ud",
    // apart from those of the board's channels.
    const motor = { device_type: 'DRAPE_MOTOR', ...choice(isTimed ? {} : { state_action: 'cart_up' }) };
    const power = { state_toggle: 'POWER_ON' as const };
    const remotes = [
      remote({
        ...(isTimed ? at('07:30', power) : { select_toggle: true, ...power }),
        isTemperatureAction: true,
        temperature: 24,
      }),
    ];
    // The remote is put straight into room "others", without `fileRemotes`, so its action has a
    // `room_id` of null like the rest. The move to "study" below relies on that.
    return [{ ...roomWith(channels, motor), remotes }];
  };
  // The same ids without any choice, as a home looks when it has just been read.
  const bare = () => [
    roomWith([channel('toggle'), channel('regulator'), channel('color'), channel('curtain')], {
      device_type: 'DRAPE_MOTOR',
    }),
  ];

  it.each([false, true])('is sent again as it was, timed: %s', (isTimed) => {
    const days = isTimed ? DAYS : undefined;
    const { actions, no_of_apps } = composeActions(everything(isTimed), { days });
    const stored = storedActions(actions);
    const read = () => [{ ...bare()[0], remotes: [remote()] }];
    const rooms = restoreChoices(read(), [], stored, isTimed);
    // `stored` has neither the dimmer's "regulate" action nor the light's on command, since both
    // only accompany another action. Composing must produce them again, in the same order.
    expect(composeActions(rooms, { days, stored })).toEqual({ actions, no_of_apps });
    // Read anew, the home keeps what was chosen since, whichever room it is in now.
    const [{ switch_appliances: [first, second] = [] }] = rooms[0].devices;
    first.select_toggle = false;
    // The board holds the changed channel but isn't reported itself, as its channels are left out
    // when it is compared.
    expect(changedItems(rooms, restoreChoices(read(), [], stored, isTimed))).toEqual([first]);
    // Stored actions are applied only to items that aren't among the chosen ones. Otherwise
    // `first` would be ticked again here.
    const moved = restoreChoices([{ ...read()[0], room_id: 'study' }], itemsOf(rooms), stored, isTimed);
    const left = actions.filter(({ switch_appliance_id }) => switch_appliance_id !== first._id);
    expect(composeActions(moved, { days, stored }).actions).toEqual(
      left.map((action) => ({ ...action, room_id: 'study' })),
    );
    // An open picker may still change it.
    expect(moved[0].devices[0].switch_appliances![1]).toBe(second);
  });

  // Levels 2 and 3 stand for 40 and 60, so a stored 50 belongs to neither. It is sent unchanged as
  // long as the level chosen is the one that 50 was read as.
  it('keeps a level between two steps until another is chosen, and what it has no choice for', () => {
    const { actions } = composeActions([roomWith([channel('regulator', chosen)])], {});
    const between = actions.map((action) => ({ ...action, dimm_value: 50 }));
    const kept: SceneAction[] = [{ UDid: 'fan', device: 'fan', actionType: 'customAction' }];
    const stored = storedActions(between);
    const rooms = restoreChoices([roomWith([channel('regulator')])], [], stored, false);
    // One appliance is the dimmer, the other the "fan" of the kept action, which is counted by its
    // `UDid` and comes last.
    expect(composeActions(rooms, { stored, kept })).toEqual({
      actions: [...between, ...kept],
      no_of_apps: 2,
    });
    rooms[0].devices[0].switch_appliances![0].state_dimm_value = 4;
    expect(composeActions(rooms, { stored }).actions[0].dimm_value).toBe(80);
  });

  // An on command is left out of the stored actions only when a colour or white action for the
  // same light and time goes with it. Here it stands alone, so it must be kept, or the light would
  // come back unselected.
  it('tells a light that is only switched on from one that gets a colour', () => {
    const { actions } = composeActions([roomWith([channel('color', chosen)])], {});
    const rooms = restoreChoices([roomWith([channel('color')])], [], storedActions(actions), false);
    expect(rooms[0].devices[0].switch_appliances![0]).toMatchObject(chosen);
  });
});

// An action stays when the user has no way to deselect it. An empty list means that the remote is
// gone, whereas `undefined` means that the list is unknown, and then no remote's action may be
// lost.
it.each<[string, RemoteChoice[] | undefined, boolean]>([
  ['can be deselected', [remote()], false],
  ['stands in no room', [remote({ room_id: null })], true],
  ['has gone', [], false],
  ['could not be read', undefined, true],
])('the action of a remote that %s', (_, remotes, stays) => {
  const action: SceneAction = { UDid: 'ud', device: 'dome', actionType: 'irAction', ir_appliance: 'ac1' };
  expect(keptActions([action], remotes)).toHaveLength(stays ? 1 : 0);
});

// All actions shift by as much as the start does. From 07:00 to 23:40 that is 1000 minutes, so
// 07:30 would land at minute 1450 and is held at 1439, which is 23:59.
it.each([
  ['later', '08:00', ['08:00', '08:30', '22:00']],
  ['earlier', '06:15', ['06:15', '06:45', '20:15']],
  ['so late that the day ends', '23:40', ['23:40', '23:59', '23:59']],
])('the actions of a routine move along when it starts %s', (_, start, expected) => {
  const actions = ['07:00', '07:30', '21:00'].map((time) => ({ ...textToTime(time) }) as SceneAction);
  const routine = { scheduleSceneName: 'Morning', hour: 7, mins: 0, actions } as RoutineRecord;
  expect(movedActions(routine, textToTime(start)).map(timeToText)).toEqual(expected);
});

// An action due in the current minute hasn't passed yet: at 12:00 two of four count, at 12:01
// three. An empty routine gives 0, as the division is by at least 1.
it('counts the actions of a routine whose time has passed', () => {
  const actions = [
    [7, 0],
    [9, 30],
    [12, 0],
    [21, 15],
  ].map(([hour, mins]) => ({ hour, mins }) as SceneAction);
  const progress = (hour: number, mins: number) =>
    routineProgress({ actions }, new Date(2026, 0, 5, hour, mins));
  expect([progress(12, 0), progress(12, 1)]).toEqual([50, 75]);
  expect(routineProgress({ actions: [] }, new Date())).toBe(0);
});

// A dimmer value may be text, and one that isn't a number shows as 0. A remote's badge follows
// `ir_action`, as it has no `switch_state`.
it.each<[Partial<SceneAction>, string | undefined]>([
  [{ act_type: 'regulate', dimm_value: '60' }, '60 %'],
  [{ act_type: 'regulate', dimm_value: 'high' }, '0 %'],
  [{ act_type: 'color', actionType: 'brightnessAction', brightness_value: 128 }, '51%'],
  [{ act_type: 'curtain', curtain_action: 'cart_down' }, 'CLOSE'],
  [{ actionType: 'irAction', ir_action: 'POWER_ON' }, 'ON'],
  [{ actionType: 'customAction' }, undefined],
])('shows %o as %s', (action, text) => expect(actionBadge(action as SceneAction)?.text).toBe(text));

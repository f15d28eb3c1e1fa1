/*
 * Keeps scenes and routines in two record stores of the same shape and answers requests to list,
 * create, edit, delete and run them. The starting records are made by looking up channels by name
 * and turning each into a switch action. A routine is a scene with a time, which its actions
 * repeat. Triggering a scene runs its stored actions at once on the home that it belongs to, while
 * a routine's history is worked out from its time.
 */
import { run } from '../actions';
import type { Action } from '../actions';
import type { Answers, Asking } from '../asking';
import type { Home } from '../home/home';
import { runsOf } from '../home/automations';
import { idOf } from '../ids';
import { recordsOf } from '../records';

/**
 * One shape serves both stores. The records built by `scene` carry `sceneName` or
 * `scheduleSceneName`, not both.
 */
interface Scene {
  _id: string;
  sceneName?: string;
  /** Only routines have one, and a time. */
  scheduleSceneName?: string;
  hour?: number;
  mins?: number;
  days?: number[];
  actions: Action[];
  homeId: string;
  isActive: boolean;
  /**
   * Equals the number of actions in the records that `scene` builds.
   */
  no_of_apps: number;
  user?: { _id: string; name?: string };
}

/** Switches channels of the home by name; names that the home lacks are left out. */
function switching(home: Home, isOn: boolean, ...names: string[]): Action[] {
  // Each channel with a matching name gets its own action, so two lights of the same name are both
  // switched. The actions follow the order of the devices, not that of `names`.
  return home.devices
    .flatMap(({ channels }) => channels)
    .filter(({ name }) => names.includes(name))
    .map(({ _id, name, device_id, UDid, switch_no }) => ({
      UDid,
      switch_appliance_id: _id,
      act_type: 'switch',
      actionType: 'switchAction',
      device: device_id,
      switch_no,
      isDelayedAction: false,
      delayInSeconds: 0,
      name,
      switch_state: isOn ? 1 : 0,
      room_id: home.device(device_id)?.room ?? null,
    }));
}

/**
 * Passing `routine` decides which name field is filled, and its fields are spread last, so they
 * win over the defaults. The first member of the home must have an account, or reading `owner.id`
 * throws.
 */
function scene(home: Home, name: string, actions: Action[], routine?: Partial<Scene>): Scene {
  const owner = home.world.account(home.members[0])!;
  return {
    _id: idOf('scene', home.id, name),
    [routine ? 'scheduleSceneName' : 'sceneName']: name,
    actions,
    homeId: home.id,
    isActive: true,
    no_of_apps: actions.length,
    user: { _id: owner.id, name: owner.profile.name },
    ...routine,
  };
}

/**
 * A scene for which the home has no matching channel is dropped, so none starts out empty.
 */
export const scenes = recordsOf('Scene', (home) =>
  [
    scene(home, 'Good Night', switching(home, false, 'Ceiling Light', 'Television', 'Porch Light')),
    scene(home, 'Movie Time', [
      ...switching(home, false, 'Ceiling Light'),
      ...switching(home, true, 'Television', 'Wall Lights'),
    ]),
    scene(home, 'Welcome Home', switching(home, true, 'Ceiling Light', 'Porch Light')),
  ].filter(({ actions }) => actions.length),
);

export const routines = recordsOf('Routine', (home) => {
  // Half past six in the evening on all seven days. The same object goes into every action and
  // into the routine itself, which keeps the two in step.
  const time = { hour: 18, mins: 30, days: [0, 1, 2, 3, 4, 5, 6] };
  const actions = switching(home, true, 'Porch Light', 'Garden Lights');
  const timed = actions.map((action) => ({ ...action, ...time, isRepeat: true }));
  return timed.length ? [scene(home, 'Evening Lights', timed, time)] : [];
});

function create(asking: Asking, kind: typeof scenes): string {
  const { user, body } = asking;
  // `user` follows the spread, so the one who asks becomes the owner whatever the body says.
  const fields = { ...(body as unknown as Scene), user: { _id: user.id, name: user.profile.name } };
  return kind.add(asking, asking.text('homeId'), fields)._id;
}

/** Scenes, and the scenes that run by the clock. */
export default {
  'GET scenes/get': (asking) => ({
    scenes: scenes.in(asking, asking.text('homeId')),
    scheduleScens: routines.in(asking, asking.text('homeId')),
  }),
  'POST scenes/create': (asking) => {
    // The result is dropped: the call is there for the check of the name, which has to come before
    // anything is stored.
    asking.text('sceneName');
    return { sceneId: create(asking, scenes) };
  },
  'POST scenes/edit': (asking) => scenes.edit(asking, asking.text('sceneId')),
  'POST scenes/delete': (asking) => scenes.remove(asking, asking.text('sceneId')),
  'POST scenes/trigger': (asking) => {
    // `find` also gives the home that holds the scene, so the request needs no home id.
    const { one, home } = scenes.find(asking, asking.text('sceneId'));
    run(home, one.actions);
    return { status: 1 };
  },
  'POST scheduleScenes/create': (asking) => {
    asking.text('scheduleSceneName');
    return { scheduleSceneId: create(asking, routines) };
  },
  'POST scheduleScenes/edit': (asking) => routines.edit(asking, asking.text('scheduleSceneId')),
  'POST scheduleScenes/delete': (asking) => routines.remove(asking, asking.text('scheduleSceneId')),
  'POST scheduleScenes/triggerActive': (asking) => {
    routines.edit(asking, asking.text('scheduleSceneId'), { isActive: !!asking.value('isActive') });
    return { status: 1 };
  },
  'GET scheduleScenes/history': (asking) => {
    // A routine without a time is treated as one at 0:00 on no days.
    const { hour = 0, mins = 0, days = [], actions } = routines.find(asking, asking.text('id')).one;
    // Every run is multiplied by the actions: 2 runs of 3 actions give 6 entries. A failure
    // belongs to the run, so all its entries share it. An entry counts as switching on for a
    // `switch_state` of 1 or an infrared POWER_ON.
    const runs = runsOf({ hour, mins, days }).flatMap(({ at, failure }) =>
      actions.map((action) => ({
        _id: idOf('run', String(action['switch_appliance_id']), at.toISOString()),
        action_time: at.toISOString(),
        createdAt: at.toISOString(),
        success: !failure,
        action: action.switch_state === 1 || action['ir_action'] === 'POWER_ON',
        fail_reason: failure,
        switch_appliance_id: { _id: action['switch_appliance_id'], name: action['name'] },
      })),
    );
    // Paging comes after the multiplication, so a page is measured in actions, not in runs.
    return asking.page(runs);
  },
} satisfies Answers;

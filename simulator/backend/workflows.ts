/*
 * Keeps the workflows of a home and their groups, and answers requests to list, add, edit, delete
 * and switch them and to show their past runs. Two kinds exist side by side: workflows that users
 * made, stored per home in `workflows`, and the built-in ones of a chimney, held per device in
 * `defaults`. The `deviceevents` requests join both in one list, but only the built-in ones are
 * switched there. Actions pass through `withActionIds` before they are stored.
 */
import type { Answers } from '../asking';
import type { Device } from '../devices/device';
import { runsOf, workflowGroupsOf, workflowsOf } from '../home/automations';
import { idOf, newId } from '../ids';
import { own } from '../own';
import { recordsOf } from '../records';
import { Refusal } from '../refusal';
import type { PlaceAction } from './places';

export interface WorkflowGroup {
  _id: string;
  name: string;
  /** The hours and minutes of the day as one number: 1830. */
  starts_at: number;
  /**
   * Uses the same form as `starts_at`, so 6:05 in the morning is 605; it isn't a count of minutes.
   */
  ends_at: number;
  room_id?: unknown;
}

/**
 * A workflow names its device twice: `device_id` holds the registration and `qd_id` the id of the
 * device itself. Comparing one with the other finds nothing. Further fields from the app are kept
 * as they come.
 */
export interface Workflow {
  _id: string;
  w_group?: string;
  device_id: string;
  qd_id?: string;
  enabled?: boolean;
  w_actions?: PlaceAction[];
  createdAt: number;
  [field: string]: unknown;
}

const groups = recordsOf<WorkflowGroup>('Workflow group', workflowGroupsOf);
const workflows = recordsOf<Workflow>('Workflow', workflowsOf);

/** What a chimney does by itself, by keys that tell these from the user's own. */
const defaults = own((_: Device) => [
  { key: 'DFWF_GAS', value: 1, trigger: 'Gas is high', actions: ['On Fan', 'Fan Speed High', 'Off Heat'] },
  { key: 'DFWF_SMOKE', value: 1, trigger: 'Smoke is detected', actions: ['On Fan', 'Fan Speed Mid'] },
  { key: 'DFWF_CLEAR', value: 0, trigger: 'Air is clear', actions: ['Fan Speed Low', 'Off Light'] },
]);
/**
 * Gives the live entries, not copies: switching one on or off writes to the object returned here.
 * Other models get an empty list.
 */
const defaultsOf = (device: Device) => (device.model.identifier === 'CHIMNEY' ? defaults(device) : []);

/** What a sensor or a switch sets off. */
export default {
  'GET workflows/get_groups': (asking) => groups.in(asking, asking.text('home_id')),
  'POST workflows/new_group': (asking) => {
    const home = asking.home(asking.text('home_id'));
    // The room is optional. If none is found, the group is stored without one; otherwise it keeps
    // a copy of the name as it is now.
    const room = home.room(asking.value('room_id'));
    const fields = {
      name: asking.text('name'),
      starts_at: asking.number('starts_at'),
      ends_at: asking.number('ends_at'),
      room_id: room && { _id: room._id, name: room.name },
    };
    return groups.add(asking, home.id, fields);
  },
  'POST workflows/edit_group': (asking) => {
    const { name, starts_at, ends_at } = asking.body;
    return groups.edit(asking, asking.text('group'), { name, starts_at, ends_at });
  },
  'POST workflows/delete_group': (asking) => {
    const { one, home } = groups.find(asking, asking.text('group'));
    // The workflows of the group go first, then the group. The filter makes a separate list, so
    // removing records doesn't disturb the loop.
    const own = workflows.in(asking, home.id);
    for (const workflow of own.filter(({ w_group }) => w_group === one._id))
      workflows.remove(asking, workflow._id);
    groups.remove(asking, one._id);
  },
  'GET workflows': (asking) => {
    const { workflow_group_id: group, device_id: device } = asking.query;
    const homes = asking.world.homesOf(asking.user.id);
    const all = homes.flatMap((home) => workflows.in(asking, home.id));
    // A group in the query takes precedence, and the device is compared only without one. It is
    // matched against the registration.
    return all.filter((each) => (group ? each.w_group === group : each.device_id === device));
  },
  'POST workflows/new': (asking) => {
    const device = asking.device(asking.text('device_id'));
    const workflow = withActionIds(asking.value('workflow') ?? {});
    const own = { device_id: device.registration, qd_id: device.id, createdAt: Date.now() };
    // The order decides who wins: `enabled` is a default that the app may override, while the
    // device fields and the time of creation come last and replace whatever was sent.
    const fields = { enabled: true, ...workflow, ...own };
    return workflows.add(asking, device.home.id, fields);
  },
  'POST workflows': (asking) => {
    // Actions added in an edit get ids here, while those that already have one keep it.
    workflows.edit(asking, asking.text('workflow_id'), withActionIds(asking.value('workflow') ?? {}));
    return { status: 1 };
  },
  'POST workflows/delete': (asking) => workflows.remove(asking, asking.text('workflow_id')),
  'POST deviceevents/defaultWorkflows': (asking) => {
    const device = asking.device(asking.text('device_id'));
    // Matched by the id of the device, unlike the list by device above, which uses the
    // registration.
    const own = workflows.in(asking, device.home.id).filter(({ qd_id }) => qd_id === device.id);
    return {
      status: 1,
      finalArray: [
        ...defaultsOf(device).map(({ key, value, ...text }) => ({
          text: { value: text },
          enable: { key, value },
        })),
        ...own.map((doc) => ({
          type: 'external',
          enable: { key: doc._id, value: doc.enabled !== false },
          doc,
        })),
      ],
    };
  },
  /** Each is named with the state that it had. */
  'POST deviceevents/enableDisableWfs': (asking) => {
    const device = asking.device(asking.text('device_id'));
    for (const [key, value] of Object.entries(asking.value<object>('config') ?? {})) {
      const one = defaultsOf(device).find((each) => each.key === key);
      if (!one) throw new Refusal(404, `${device.name} has no workflow ${key}`);
      // The value sent is the old state, so it is inverted: { DFWF_GAS: 1 } stores 0, and the next
      // `defaultWorkflows` shows it as off.
      one.value = value ? 0 : 1;
    }
    return { status: 1 };
  },
  'GET workflows/history': (asking) => {
    const { one, home } = workflows.find(asking, asking.text('workflow'));
    const { w_type, trigger_value, w_actions = [] } = one;
    const channels = home.devices.flatMap((device) => device.channels);
    // Runs are worked out from the time of creation instead of being recorded, and the id of a run
    // is built from the workflow and the moment of the run.
    const runs = runsOf({ hour: 23, mins: 10, days: [] }, one.createdAt).map(({ at, failure }) => ({
      _id: idOf('run', one._id, at.toISOString()),
      createdAt: at.toISOString(),
      ...{ w_type, trigger_value },
      action_result: w_actions.map((action) => ({
        ...action,
        room_id: home.room(action['room_id'] as string),
        switch_appliance: channels.find(({ _id }) => _id === action['switch_appliance']),
        is_success: !failure,
      })),
    }));
    return asking.page(runs);
  },
} satisfies Answers;

/**
 * Gives new ids to actions that lack one and returns a copy, leaving the input alone. Without
 * `w_actions` the workflow is returned as it is, so an edit of other fields doesn't gain an action
 * list.
 */
function withActionIds(workflow: Record<string, unknown>) {
  const actions = workflow['w_actions'] as { _id?: string }[] | undefined;
  return actions
    ? { ...workflow, w_actions: actions.map((action) => ({ ...action, _id: action._id ?? newId() })) }
    : workflow;
}

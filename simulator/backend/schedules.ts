/*
 * Keeps the schedules of single appliances and answers requests to find, create, edit, switch and
 * delete them. A request body arrives flat; `stored` splits it into common fields and the `args`
 * of the action. History is worked out from the time of a schedule instead of being recorded. The
 * last part gathers schedules, routines, channel timers and sun automations into one list, each
 * entry marked with its `trigger_type`.
 */
import type { Answers } from '../asking';
import { runsOf, schedulesOf } from '../home/automations';
import type { Home } from '../home/home';
import { idOf } from '../ids';
import { recordsOf } from '../records';
import { Refusal } from '../refusal';
import { takeAnswer } from './notifications';
import { sunAutomations } from './places';
import { routines } from './scenes';

/** A schedule as the backend keeps it: what its action needs stands apart, in `args`. */
export interface Schedule {
  _id: string;
  actionType: string;
  hour: number;
  mins: number;
  days: number[];
  isActive: boolean;
  isTimed?: boolean;
  ir_state?: unknown;
  args: Record<string, unknown>;
  /** The appliance that it belongs to: a channel, a device or an infrared appliance. */
  appliance: string;
  deviceId?: string;
  /** The device's registration in the home. */
  UDid?: string;
  switch_no?: number;
  createdAt?: number;
}

/**
 * The starting schedules of a home come from `schedulesOf`; later ones are added by the create
 * request.
 */
const schedules = recordsOf<Schedule>('Schedule', schedulesOf);

const ARGS = [
  'act_type',
  'switch_state',
  'dimm_value',
  'curtain_action',
  'color_value',
  'brightness_value',
  'temp_set',
  'power_set',
  'cooking_action',
];

/** Those that are asked for by their device rather than by what it drives. */
const OF_DEVICE = ['curtain_appliance_id', 'cooking_appliance_id'];

/**
 * Numbers may arrive as text: "7" becomes 7, while a missing hour or minute becomes NaN, which the
 * create request checks for. A new schedule is active unless the body says exactly false.
 */
function stored(body: Record<string, unknown>): Omit<Schedule, '_id' | 'appliance'> {
  // Only listed names that were sent get into `args`. Zero, false and null are kept, so a
  // `switch_state` of 0 isn't lost.
  const args = Object.fromEntries(
    ARGS.filter((name) => body[name] !== undefined).map((name) => [name, body[name]]),
  );
  return {
    actionType: String(body['actionType']),
    hour: Number(body['hour']),
    mins: Number(body['mins']),
    days: (body['days'] ?? []) as number[],
    isActive: body['isActive'] !== false,
    isTimed: body['isTimed'] as boolean | undefined,
    ir_state: body['ir_state'],
    args,
    deviceId: (body['deviceId'] ?? body['device']) as string | undefined,
    UDid: body['UDid'] as string | undefined,
    switch_no: body['switch_no'] as number | undefined,
  };
}

/** What is switched by the clock. */
export default {
  /** Whichever kind of appliance is asked about, its id comes as `<kind>_appliance_id`. */
  'GET schedules/get': (asking) => {
    // The first query name with the right ending is taken: `switch_appliance_id=abc` gives that
    // name as `kind` and "abc" as `id`. If none matches, the empty list leaves both undefined and
    // the request is refused.
    const [kind, id] = Object.entries(asking.query).find(([name]) => name.endsWith('_appliance_id')) ?? [];
    if (!kind || !id) throw new Refusal(400, 'An appliance id is missing');
    // Arrives as text, hence the conversion in the last filter. Without it that filter lets
    // everything through, but the text "0" does count as given.
    const { switch_no } = asking.query;
    // The query names no home, so the schedules of all the user's homes are searched. For a
    // curtain, `UDid` must match the id and the `act_type` in `args` must be "curtain", since that
    // plus the ending has to equal `kind`. Kinds outside `OF_DEVICE` match on `appliance`.
    const homes = asking.world.homesOf(asking.user.id);
    return homes
      .flatMap((home) => schedules.in(asking, home.id))
      .filter((one) =>
        OF_DEVICE.includes(kind)
          ? one.UDid === id && `${one.args['act_type']}_appliance_id` === kind
          : one.appliance === id,
      )
      .filter((one) => !switch_no || one.switch_no === Number(switch_no));
  },
  'POST schedules/create': (asking) => {
    const home = asking.text('homeId');
    // Hour and minute are taken out to be checked before anything is stored.
    const { hour, mins, ...rest } = stored(asking.body);
    if (Number.isNaN(hour) || Number.isNaN(mins)) throw new Refusal(400, 'The time is missing');
    // An infrared appliance is named by its own field; anything else comes as `id`.
    const appliance = asking.text(asking.value('ir_appliance_id') ? 'ir_appliance_id' : 'id');
    // Two schedules clash when appliance, hour and minute agree. The days play no part: 7:30 on
    // Monday clashes with 7:30 on Sunday.
    const isTaken = schedules
      .in(asking, home)
      .some((other) => other.appliance === appliance && other.hour === hour && other.mins === mins);
    // The mere presence of `override` lets the second schedule through, whatever its value. This
    // is how a client answers the question in the refusal.
    if (isTaken && asking.value('override') === undefined)
      throw new Refusal(409, 'Schedule already exists at this time. Do you want to add another one?');
    // `createdAt` is stored because the history request hands it to `runsOf` along with the time.
    return {
      scheduleId: schedules.add(asking, home, { ...rest, hour, mins, appliance, createdAt: Date.now() })._id,
    };
  },
  'POST schedules/edit': (asking) => {
    // What isn't sent stays: an air conditioner's schedule is edited without its blaster.
    const sent = Object.entries(stored(asking.body)).filter(([, value]) => value !== undefined);
    return schedules.edit(asking, asking.text('scheduleId'), Object.fromEntries(sent));
  },
  'POST schedules/triggerActive': (asking) => {
    // A missing `isActive` counts as false and switches the schedule off.
    schedules.edit(asking, asking.text('scheduleId'), { isActive: !!asking.value('isActive') });
    return { status: 1 };
  },
  'POST schedules/delete': (asking) => schedules.remove(asking, asking.text('scheduleId')),
  'POST schedules/dismiss_schedule': (asking) => {
    asking.text('schedule_id');
    takeAnswer(asking);
    return { status: 1 };
  },
  'GET schedules/history': (asking) => {
    const { one } = schedules.find(asking, asking.text('id'));
    // Each entry is derived afresh: `action` tells what the schedule does now, so editing its
    // `args` changes what earlier runs show. The id is made from the schedule and the time of the
    // run.
    const runs = runsOf(one, one.createdAt).map(({ at, failure }) => ({
      _id: idOf('run', one._id, at.toISOString()),
      action_time: at.toISOString(),
      createdAt: at.toISOString(),
      success: !failure,
      action: one.args['switch_state'] === 1 || one.ir_state === true,
      fail_reason: failure,
    }));
    return asking.page(runs);
  },
  'GET schedules/getAllSchedulesRoutines': (asking) => {
    const home = asking.home(asking.text('home_id'));
    // The four helpers are constants defined further down. That works because this body runs on a
    // request, after the whole module has been evaluated; calling them while it loads would throw.
    return [...scheduled(home), ...ofRoutines(home), ...ofTimers(home), ...withTheSun(home)];
  },
} satisfies Answers;

// All that switches something by time, as one list

const scheduled = (home: Home) =>
  schedules.of(home).map(({ appliance, deviceId, hour, mins, isActive, args }) => {
    // `switchName` is looked up among the channels, so it stays undefined for a schedule whose
    // appliance is not a channel, such as an infrared one.
    const { act_type, switch_state, curtain_action, dimm_value, color_value, power_set } = args;
    return {
      trigger_type: 'SCHEDULE',
      deviceId,
      switchId: appliance,
      switchName: channelsOf(home).find(({ _id }) => _id === appliance)?.name,
      switchState: switch_state,
      ...{ act_type, curtain_action, dimm_value, color_value, power_set, isActive, hour, mins },
    };
  });

/**
 * Gives one entry per action, so a routine with three actions appears three times, each with the
 * routine's name and time. A routine without actions doesn't appear.
 */
const ofRoutines = (home: Home) =>
  routines.of(home).flatMap(({ scheduleSceneName, hour, mins, isActive, actions }) =>
    actions.map((action) => ({
      trigger_type: 'ROUTINE',
      deviceId: action.device,
      switchId: action['switch_appliance_id'],
      switchName: action['name'],
      act_type: action.act_type,
      routineState: action.switch_state === 1,
      ...{ isActive, hour, mins },
      routineName: scheduleSceneName,
      routineHour: hour,
      routineMins: mins,
    })),
  );

/**
 * A channel gives no entry, one or two, as its timer and its automatic switching off are
 * independent of each other.
 */
const ofTimers = (home: Home) =>
  channelsOf(home).flatMap((channel) => {
    const { _id: switchId, name: switchName, device_id: deviceId } = channel;
    const entry = { deviceId, switchId, switchName, act_type: 'switch', isActive: true };
    // Without a timer this falls back to the epoch, but the time derived from it is sent only when
    // `switch_timer_status` is set.
    const at = new Date(channel.switch_timer_at ?? 0);
    const isOn = (channel as { switch_timer_type?: string }).switch_timer_type === 'TURN_ON';
    // Hours and minutes are in the local time zone of the running process.
    const time = { hour: at.getHours(), mins: at.getMinutes() };
    return [
      ...(channel.switch_timer_status
        ? [{ ...entry, trigger_type: 'SWITCH_TIMER', switchState: isOn ? 1 : 0, ...time }]
        : []),
      ...(channel.autooff_status
        ? [{ ...entry, trigger_type: 'AUTO_OFF', switchState: 0, timeInMinutes: channel.autooff_time }]
        : []),
    ];
  });

/**
 * Gives one entry per switch action; actions of other types are left out.
 */
const withTheSun = (home: Home) =>
  sunAutomations.of(home).flatMap(({ event_type, offset, enabled, workflow_actions }) =>
    workflow_actions
      .filter(({ type }) => type === 'switch')
      .map((action) => {
        // If the channel is gone, the entry still appears, with its device, id and name undefined.
        // Below, an `offset` of 0 is left out as well, while -15 is sent as it is.
        const channel = channelsOf(home).find(({ _id }) => _id === action['switch_appliance']);
        return {
          trigger_type: event_type === 1 ? 'SUNRISE' : 'SUNSET',
          deviceId: channel?.device_id,
          switchId: channel?._id,
          switchName: channel?.name,
          act_type: 'switch',
          switchState: action['switch_value'],
          isActive: enabled,
          timeInMinutes: offset || undefined,
        };
      }),
  );

const channelsOf = (home: Home) => home.devices.flatMap(({ channels }) => channels);

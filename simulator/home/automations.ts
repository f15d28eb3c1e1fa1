/*
 * Makes up the automations that a simulated home comes with: schedules, workflows, geofences and
 * sun automations, plus a history of past runs. Apart from the runs, everything is worked out from
 * the home passed in, by looking for channels, rooms and models under fixed names; what is not
 * found is left out. Nothing is stored here: each call builds new records with ids from idOf, and
 * the links between records count on idOf giving the same id for the same parts.
 */
import type { Geofence, PlaceAction, SunAutomation } from '../backend/places';
import type { Schedule } from '../backend/schedules';
import type { Workflow, WorkflowGroup } from '../backend/workflows';
import type { Device } from '../devices/device';
import { idOf } from '../ids';
import type { Home } from './home';
import { irAppliances } from './infrared';

const DAY = 86_400_000;
/**
 * Days are numbered as Date.getDay has them, 0 for Sunday, because runsOf compares them with it.
 */
const EVERY_DAY = [0, 1, 2, 3, 4, 5, 6];
/**
 * A function, so that the month is counted back from each call and not from when the module was
 * loaded.
 */
const A_MONTH_AGO = () => Date.now() - 30 * DAY;

/**
 * Takes the first match in the order of the devices, so of two channels with one name the later is
 * out of reach.
 */
const channelOf = (home: Home, name: string) =>
  home.devices.flatMap(({ channels }) => channels).find((channel) => channel.name === name);

/** Each of these stands for what the home lacks, too: then it is left out. */
const whole = <T>(list: (T | undefined)[]) => list.filter((one) => one !== undefined);

/** A switch action as workflows, geofences and sun automations have it. */
function switching(home: Home, name: string, isOn: boolean): PlaceAction | undefined {
  const channel = channelOf(home, name);
  // An unknown name gives undefined, which callers filter out or check; a device in no room counts
  // as 'others'.
  return (
    channel && {
      _id: idOf('action', home.id, name),
      type: 'switch',
      switch_no: channel.switch_no,
      switch_value: isOn ? 1 : 0,
      switch_appliance: channel._id,
      device: channel.UDid,
      room_id: home.device(channel.device_id)?.room ?? 'others',
    }
  );
}

export function schedulesOf(home: Home): Schedule[] {
  const timed = (hour: number, mins: number, days: number[]) => {
    return { hour, mins, days, isActive: true, createdAt: A_MONTH_AGO() };
  };
  // The id hangs on the channel alone, so a second schedule for the same channel would get the id
  // of the first.
  const schedule = (name: string, time: ReturnType<typeof timed>, args: Schedule['args']) => {
    const channel = channelOf(home, name);
    if (!channel) return undefined;
    const { _id: appliance, device_id: deviceId, UDid, switch_no } = channel;
    // Dimming goes as a switchAction too: the Floor Lamp's 'regulate' ends up there, and only
    // 'curtain' differs.
    const actionType = args['act_type'] === 'curtain' ? 'curtainAction' : 'switchAction';
    return {
      _id: idOf('schedule', appliance),
      ...time,
      actionType,
      args,
      appliance,
      deviceId,
      UDid,
      switch_no,
    };
  };
  // The air conditioner is looked up among the infrared appliances, not the channels, so its
  // schedule is put together separately below and takes its deviceId from the device it is paired
  // with.
  const cooler = irAppliances.of(home).find(({ type }) => type === 'Air Conditioner');
  return whole<Schedule>([
    schedule('Ceiling Light', timed(18, 45, EVERY_DAY), { act_type: 'switch', switch_state: 1 }),
    schedule('Floor Lamp', timed(21, 30, [1, 2, 3, 4, 5]), { act_type: 'regulate', dimm_value: 40 }),
    schedule('Window Blinds', timed(7, 0, EVERY_DAY), { act_type: 'curtain', curtain_action: 'cart_up' }),
    schedule(
      'Car Charger',
      { ...timed(23, 0, EVERY_DAY), isActive: false },
      { act_type: 'switch', switch_state: 1 },
    ),
    cooler && {
      _id: idOf('schedule', cooler._id),
      ...timed(22, 15, EVERY_DAY),
      actionType: 'irAction',
      isTimed: false,
      ir_state: true,
      args: { temp_set: 24, power_set: 'ON' },
      appliance: cooler._id,
      deviceId: home.device(cooler.paired_ud ?? undefined)?.id,
    },
  ]);
}

export function workflowGroupsOf(home: Home): WorkflowGroup[] {
  const room = home.rooms.find(({ name }) => name === 'Bathroom');
  if (!room) return [];
  const room_id = { _id: room._id, name: room.name };
  return [{ _id: idOf('workflows', home.id), name: 'At Night', starts_at: 2200, ends_at: 600, room_id }];
}

export function workflowsOf(home: Home): Workflow[] {
  const [group] = workflowGroupsOf(home);
  const sensor = home.devices.find(({ model }) => model.identifier === 'MOVE_DETECTOR');
  const chimney = home.devices.find(({ model }) => model.identifier === 'CHIMNEY');
  const exhaust = channelOf(home, 'Exhaust Fan');
  // The chimney is not asked for here: without one only its smoke warning is missing, while a lack
  // of group, sensor or exhaust fan leaves no workflows at all.
  if (!group || !sensor || !exhaust) return [];
  const light = switching(home, 'Mirror Light', true);
  const fan = switching(home, 'Bedroom Fan', true);
  const common = { w_group: group._id, enabled: true, createdAt: A_MONTH_AGO() };
  // The first one shows a failed action: its result names the same id that the light has in
  // w_actions.
  return [
    {
      ...common,
      _id: idOf('workflow', home.id),
      device_id: sensor.registration,
      qd_id: sensor.id,
      w_type: 'mot_equal',
      trigger_value: 1,
      w_actions: whole([light]),
      action_result: { messages: [{ actionId: light?._id, error: 'Device is offline' }] },
    },
    {
      ...common,
      _id: idOf('workflow', home.id, exhaust._id),
      device_id: exhaust.UDid,
      qd_id: exhaust.device_id,
      w_type: 'switch_equal',
      trigger_value: 1,
      trigger_meta: 2,
      sensor_no: exhaust.switch_no,
      w_actions: whole([
        fan && { ...fan, type: 'regulate', switch_value: 60, isDelayedAction: true, delayInSeconds: 5 },
        {
          _id: idOf('action', home.id, 'Exhaust'),
          type: 'notification',
          notification_heading: 'Exhaust fan',
          notification_message: 'Somebody switched on the exhaust fan.',
          home_id: home.id,
        },
      ]),
    },
    ...(chimney ? [smokeWarning(chimney)] : []),
  ];
}

/**
 * Belongs to no group. The Green Villa chimney starts with smoke at 128, below the 240 given here.
 */
const smokeWarning = ({ id, registration }: Device): Workflow => ({
  _id: idOf('workflow', id),
  device_id: registration,
  qd_id: id,
  w_type: 'smoke_greater',
  trigger_value: 240,
  enabled: true,
  w_actions: [
    { _id: idOf('action', id), type: 'notification', notification_heading: 'Smoke in the kitchen' },
  ],
  createdAt: A_MONTH_AGO(),
});

export function geofencesOf(home: Home): Geofence[] {
  const { lati: latitude, longi: longitude } = home.place;
  const light = switching(home, 'Porch Light', true);
  if (!latitude || !longitude || !light) return [];
  const scene = {
    type: 'scene',
    scene_id: idOf('scene', home.id, 'Welcome Home'),
    sceneName: 'Welcome Home',
  };
  return [
    {
      _id: idOf('geofence', home.id),
      home_id: home.id,
      name: 'On arriving home',
      radius: 100,
      transitionType: 1,
      latitude,
      longitude,
      enabled: true,
      geo_actions: [{ _id: idOf('action', home.id, 'Welcome Home'), ...scene }, light],
    },
  ];
}

export function sunAutomationsOf(home: Home): SunAutomation[] {
  const actions = whole([switching(home, 'Garden Lights', true)]);
  if (!actions.length) return [];
  return [
    {
      _id: idOf('sunset', home.id),
      home_id: home.id,
      event_type: 2,
      offset: -10,
      latitude: home.place.lati,
      longitude: home.place.longi,
      location_mapping: { name: 'Hyderabad' },
      enabled: true,
      workflow_actions: actions,
    },
  ];
}

export interface Run {
  at: Date;
  /** Nothing is perfect. */
  failure?: string;
}

/** When something has run since it was made, newest first. */
export function runsOf(
  { hour, mins, days }: { hour: number; mins: number; days: number[] },
  createdAt = A_MONTH_AGO(),
): Run[] {
  const runs: Run[] = [];
  const at = new Date();
  at.setHours(hour, mins, 2, 0);
  // Goes back a calendar day at a time from today's run, which is skipped while still to come: at
  // noon, a run at 18:45 begins with yesterday's. An empty list of days means every day.
  for (; at.getTime() > createdAt; at.setDate(at.getDate() - 1)) {
    if (at.getTime() > Date.now() || (days.length && !days.includes(at.getDay()))) continue;
    // Runs on the 5th and 17th of a month fail; on other days the lookup gives undefined.
    const failure = { 5: 'Device is offline', 17: 'Internal Server Error' }[at.getDate()];
    // A copy, since the loop goes on changing the same Date.
    runs.push({ at: new Date(at), failure });
  }
  return runs;
}

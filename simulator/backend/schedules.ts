import type { Answers } from '../asking';
import { recordsOf } from '../records';
import { Refusal } from '../refusal';

/** A schedule as the backend keeps it: what its action needs stands apart, in `args`. */
interface Schedule {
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
  switch_no?: number;
}

const schedules = recordsOf<Schedule>('Schedule');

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

function stored(body: Record<string, unknown>): Omit<Schedule, '_id' | 'appliance'> {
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
    switch_no: body['switch_no'] as number | undefined,
  };
}

/** What is switched by the clock. */
export default {
  /** Whichever kind of appliance is asked about, its id comes as `<kind>_appliance_id`. */
  'GET schedules/get': (asking) => {
    const id = Object.entries(asking.query).find(([name]) => name.endsWith('_appliance_id'))?.[1];
    if (!id) throw new Refusal(400, 'An appliance id is missing');
    const homes = asking.world.homesOf(asking.user.id);
    return homes.flatMap((home) => schedules.in(asking, home.id)).filter(({ appliance }) => appliance === id);
  },
  'POST schedules/create': (asking) => {
    const home = asking.text('homeId');
    const { hour, mins, ...rest } = stored(asking.body);
    if (Number.isNaN(hour) || Number.isNaN(mins)) throw new Refusal(400, 'The time is missing');
    const appliance = asking.text(asking.value('ir_appliance_id') ? 'ir_appliance_id' : 'id');
    const isTaken = schedules
      .in(asking, home)
      .some((other) => other.appliance === appliance && other.hour === hour && other.mins === mins);
    if (isTaken && asking.value('override') === undefined)
      throw new Refusal(409, 'Do you want to add another schedule at the same time?', {
        head: 'Schedule already exists',
      });
    return { scheduleId: schedules.add(asking, home, { ...rest, hour, mins, appliance })._id };
  },
  'POST schedules/edit': (asking) => schedules.edit(asking, asking.text('scheduleId'), stored(asking.body)),
  'POST schedules/triggerActive': (asking) => {
    schedules.edit(asking, asking.text('scheduleId'), { isActive: !!asking.value('isActive') });
    return { status: 1 };
  },
  'POST schedules/delete': (asking) => schedules.remove(asking, asking.text('scheduleId')),
  'POST schedules/dismiss_schedule': (asking) => {
    asking.text('schedule_id');
    return { status: 1 };
  },
  'GET schedules/history': (asking) => {
    schedules.find(asking, asking.text('id'));
    return [];
  },
  'GET schedules/getAllSchedulesRoutines': (asking) => {
    const home = asking.home(asking.text('home_id'));
    return schedules.in(asking, home.id).map(({ appliance, deviceId, hour, mins, isActive, args }) => {
      const name = home.devices
        .flatMap(({ channels }) => channels)
        .find(({ _id }) => _id === appliance)?.name;
      const { act_type, switch_state, curtain_action, dimm_value, color_value, power_set } = args;
      return {
        trigger_type: 'SCHEDULE',
        deviceId,
        switchId: appliance,
        switchName: name,
        switchState: switch_state,
        ...{ act_type, curtain_action, dimm_value, color_value, power_set, isActive, hour, mins },
      };
    });
  },
} satisfies Answers;

import type { Answers, Asking } from '../asking';
import type { Device } from '../devices/device';
import type { Home } from '../home/home';
import { own } from '../own';

const HOUR = 3_600_000;
const DAY = 24 * HOUR;

/** Loads of channels that users described, by channel. */
const loads = own((_: Home) => new Map<string, object>());

/** Watt-seconds of one hour: the same whenever it is asked for, more in the evening, and some hours with none. */
function used(device: Device, hour: number): number {
  if (!device.model.reports_power) return 0;
  const at = new Date(hour * HOUR).getHours();
  const seed = (parseInt(device.id.slice(-4), 16) * 31 + hour * 17) % 97;
  return (at > 17 ? 3 : at > 6 ? 1 : 0.3) * seed * 12_000;
}

function devicesOf(asking: Asking): Device[] {
  const text = asking.value<string>('device_id');
  const ids = text ? text.split(',') : Object.keys(JSON.parse(asking.text('devices_obj')));
  return ids.filter((id) => asking.world.device(id)).map((id) => asking.device(id));
}

/** A month's period ends with the whole of its last day. */
function hoursOf(asking: Asking): number[] {
  const [from, asked] = [asking.number('timefrom'), asking.number('timeto')];
  const isMonth = asking.text('interval') === 'month';
  const to = isMonth ? Math.min(asked + DAY, Date.now()) : asked;
  const count = Math.max(0, Math.ceil((to - from) / HOUR));
  return Array.from({ length: Math.min(count, 32 * 24) }, (_, at) => Math.floor(from / HOUR) + at);
}

/** What the devices used together in each hour of a day or each day of a month; nothing when it was nothing. */
function sumsOf(asking: Asking): [slot: number, energy: number][] {
  const devices = devicesOf(asking);
  const isMonth = asking.text('interval') === 'month';
  const sums = new Map<number, number>();
  // Counted from the phone's midnight, with which the period begins. A month whose clocks go back has an hour more.
  const lastDay = Math.round((asking.number('timeto') - asking.number('timefrom')) / DAY) + 1;
  for (const [at, hour] of hoursOf(asking).entries()) {
    const slot = isMonth ? Math.min(Math.floor(at / 24) + 1, lastDay) : at;
    const sum = devices.reduce((all, device) => all + used(device, hour), 0);
    sums.set(slot, (sums.get(slot) ?? 0) + sum);
  }
  return [...sums.values()].some(Boolean) ? [...sums] : [];
}

/** What the devices used. */
export default {
  'POST userdevices/new_energy_data': (asking) =>
    sumsOf(asking).map(([_id, avg_energy]) => ({ _id, avg_energy })),
  /** In watts: of a day's hours, or of a month's days. */
  'POST userdevices/new_power_data': (asking) => {
    const seconds = (asking.text('interval') === 'month' ? DAY : HOUR) / 1000;
    return sumsOf(asking).map(([_id, energy]) => ({ _id, avg_power: Math.round(energy / seconds) }));
  },
  'POST userdevices/devicewise_energy': (asking) => {
    const hours = hoursOf(asking);
    const month = new Date(asking.number('timefrom')).getMonth() + 1;
    return devicesOf(asking).map((device) => {
      return {
        month,
        qd_id: device.id,
        sum_energy: hours.reduce((sum, hour) => sum + used(device, hour), 0),
      };
    });
  },
  'GET userdevices/switch_energy_details': (asking) => {
    const { device, channel } = asking.channel(asking.text('switch_id'));
    return { switch_energy_details: loads(device.home).get(channel._id) };
  },
  'POST userdevices/switch_energy_details': (asking) => {
    const { device, channel } = asking.channel(asking.text('switch_id'));
    const { switch_id: _switch, room_id: _room, home_id: _home, ...load } = asking.body;
    loads(device.home).set(channel._id, load);
    return { status: 1 };
  },
  /** The day's events, oldest first; a device that was on since yesterday has none. */
  'GET userdevices/switch/history': (asking) => {
    const device = asking.device(asking.text('qd_id'));
    const start = Math.floor(asking.number('time') / DAY) * DAY;
    const user = asking.user.profile.name;
    const events = [
      { event_type: 1, timestamp: start + 2 * HOUR, username: user },
      { event_type: 0, timestamp: start + 3.5 * HOUR, username: '' },
      { event_type: 1, timestamp: start + 13 * HOUR, username: '' },
      ...(device.state['curt'] ? [{ event_type: 245, timestamp: start + 14 * HOUR, username: user }] : []),
      { event_type: 0, timestamp: start + 16 * HOUR, username: user },
    ];
    return events.filter(({ timestamp }) => timestamp < Date.now());
  },
} satisfies Answers;

import type { HomeDevices, UserDevice } from './device';
import { TRIGGER_TYPES } from './tables/common';
import { clockText } from './time';

/** Something that switches a device by time: a schedule, a routine's action, a timer, the sun. */
export interface TimedEntry {
  trigger_type: TRIGGER_TYPES;
  /** The hardware id of the device. */
  deviceId?: string;
  switchId?: string;
  switchName?: string;
  act_type?: string;
  switchState?: number;
  routineState?: boolean | number;
  curtain_action?: string;
  power_set?: string;
  dimm_value?: number;
  color_value?: string;
  isActive?: boolean | number;
  hour?: number;
  mins?: number;
  /** How long until an automatic switching-off, or how far from the sun's event; negative is before it. */
  timeInMinutes?: number;
  /** Only of a routine's action. */
  routineName?: string;
  routineHour?: number;
  routineMins?: number;
}

export interface EntriesOfRoom {
  name: string;
  switches: { name: string; entries: TimedEntry[] }[];
}

/** Hangs the entries under their switches, room by room. What belongs to no device of the home is left out. */
export function entriesByRoom({ rooms, other_devices }: HomeDevices, entries: TimedEntry[]): EntriesOfRoom[] {
  const all = [
    ...rooms.map(({ room_name, devices }) => ({ name: room_name, devices })),
    { name: 'other', devices: other_devices },
  ];
  return all.flatMap(({ name, devices }) => {
    const timed = devices
      .map((device) => ({ device, own: entries.filter(({ deviceId }) => deviceId === device.qd_id) }))
      .filter(({ own }) => own.length);
    return timed.length
      ? [{ name, switches: timed.flatMap(({ device, own }) => bySwitch(device, own)) }]
      : [];
  });
}

function bySwitch({ device_name, switch_appliances }: UserDevice, entries: TimedEntry[]) {
  if (!switch_appliances?.length) return [{ name: device_name, entries }];
  return switch_appliances
    .map(({ _id }) => entries.filter(({ switchId }) => switchId === _id))
    .filter((own) => own.length)
    .map((own) => ({ name: own.at(-1)!.switchName || device_name, entries: own }));
}

const KINDS: Partial<Record<string, string>> = {
  [TRIGGER_TYPES.SCHEDULE]: 'Schedule',
  [TRIGGER_TYPES.ROUTINE]: 'Routine',
  [TRIGGER_TYPES.SWITCH_TIMER]: 'Switch Timer',
  [TRIGGER_TYPES.AUTO_OFF]: 'Auto Off',
  [TRIGGER_TYPES.SUNSET]: 'Sunset',
  [TRIGGER_TYPES.SUNRISE]: 'Sunrise',
};

export const entryKind = ({ routineName, trigger_type }: TimedEntry) =>
  routineName ? `Routine: ${routineName}` : KINDS[trigger_type];

export function entryTime(entry: TimedEntry): string {
  const { trigger_type, timeInMinutes: minutes, routineName, isActive } = entry;
  const time = clockText(entry.hour ?? entry.routineHour ?? 0, entry.mins ?? entry.routineMins ?? 0);
  const timeOfDay = isActive === 0 || isActive === false ? `${time} (Disabled)` : time;
  if (routineName) return timeOfDay;
  switch (trigger_type) {
    case TRIGGER_TYPES.SCHEDULE:
    case TRIGGER_TYPES.ROUTINE:
    case TRIGGER_TYPES.SWITCH_TIMER:
      return timeOfDay;
    case TRIGGER_TYPES.AUTO_OFF:
      return `${minutes} mins`;
    case TRIGGER_TYPES.SUNSET:
    case TRIGGER_TYPES.SUNRISE: {
      const event = KINDS[trigger_type];
      if (typeof minutes !== 'number') return `on ${event}`;
      return `${Math.abs(minutes)} mins ${minutes < 0 ? 'before' : 'after'} ${event}`;
    }
    default:
      return '';
  }
}

/** What the entry does to its switch; nothing for an action that has no word for it. */
export function entryState(entry: TimedEntry): string | undefined {
  if (entry.act_type === 'switch') return entry.switchState === 1 || entry.routineState ? 'ON' : 'OFF';
  if (entry.act_type === 'curtain') return entry.curtain_action === 'cart_down' ? 'Close' : 'Open';
  return entry.power_set;
}

import { checkSensorSupport } from './capabilities';
import type { DynamicAttributes, FactoryDeviceInfo, SwitchAppliance, UserDevice } from './device';
import { factoryRecord, isShown } from './home-devices';
import type { DeviceGroup } from './ir-appliances';
import { CONTACT_DETECTORS } from './tables/device-types';
import type { ActionDraft, WorkflowAction } from './workflow-actions';
import type { WorkflowMessages } from './workflow-runs';

/** What follows a choice: its value, or the device. */
type Next = 'value' | 'device' | undefined;

interface TriggerChoice {
  text: string;
  trigger: 'above' | 'below' | 'equal';
  value?: number;
  next?: Next;
}

interface Sensor {
  /** How records abbreviate it. */
  short: string;
  unit?: string;
  /** What a device must be capable of. */
  capability?: string;
  range?: { min: number; max: number; min_image: string; max_image: string; fault: string };
  triggers: TriggerChoice[];
}

const THRESHOLDS: TriggerChoice[] = [
  { text: 'above', trigger: 'above', next: 'value' },
  { text: 'below', trigger: 'below', next: 'value' },
];

/** What a workflow can watch, in the order in which it is offered. */
export const TRIGGER_SENSORS = {
  temperature: {
    short: 'temp',
    unit: '℃',
    capability: 'temperature',
    range: { min: 1, max: 50, min_image: 'snowflake', max_image: 'light', fault: 'Temperature' },
    triggers: THRESHOLDS,
  },
  humidity: {
    short: 'humid',
    unit: '%',
    capability: 'temperature',
    range: { min: 1, max: 100, min_image: 'humidity', max_image: 'humidity', fault: 'Humidity' },
    triggers: THRESHOLDS,
  },
  light: {
    short: 'light',
    unit: 'lux',
    capability: 'light',
    range: { min: 1, max: 100, min_image: 'light', max_image: 'light', fault: 'Light value (lux)' },
    triggers: THRESHOLDS,
  },
  switch: {
    short: 'switch',
    triggers: [
      { text: 'ON', trigger: 'equal', value: 1, next: 'device' },
      { text: 'OFF', trigger: 'equal', value: 0, next: 'device' },
    ],
  },
  gas: {
    short: 'gas',
    capability: 'gas',
    triggers: [
      { text: 'Detected', trigger: 'above', value: 350 },
      { text: 'Not Detected', trigger: 'below', value: 350 },
    ],
  },
  door: {
    short: 'door',
    triggers: [
      { text: 'Opened', trigger: 'equal', value: 0, next: 'device' },
      { text: 'Closed', trigger: 'equal', value: 1, next: 'device' },
    ],
  },
  motion: {
    short: 'mot',
    capability: 'motion',
    triggers: [
      { text: 'detected', trigger: 'equal', value: 1 },
      { text: 'not detected', trigger: 'equal', value: 0 },
    ],
  },
} as const satisfies Record<string, Sensor>;

export type TriggerSensor = keyof typeof TRIGGER_SENSORS;

export const sensorOf = (kind: TriggerSensor): Sensor => TRIGGER_SENSORS[kind];

/** What a stored `trigger_meta` means, counted from 1. */
export const SWITCH_ACTION_TYPES = ['App/Online', 'Manually', 'App/Online And Manually'] as const;
export type SwitchActionType = (typeof SWITCH_ACTION_TYPES)[number];

/** What stands for a part of the condition that isn't chosen yet. */
export const UNCHOSEN = 'Select';
type Unchosen = typeof UNCHOSEN;

export interface TriggerCondition {
  sensor_type: TriggerSensor | Unchosen;
  trigger_type: TriggerChoice['trigger'] | Unchosen;
  trigger_value: string | number;
}

/** A device that a workflow can watch. */
export interface TriggerDeviceEntry {
  str: string;
  room_name_str: string;
  device_name: string;
  /** The id of the device's registration; -1 for none. */
  id: string | -1;
  qd_id?: string;
  device_info?: FactoryDeviceInfo;
  dynamic_attributes?: DynamicAttributes;
  // Of a switch.
  switch_no?: number;
  switch_type?: string;
}

/** One workflow of a group, as the backend keeps it. */
export interface WorkflowRecord {
  _id: string;
  device_id: string;
  qd_id?: string;
  /** As "temp_above". */
  w_type: string;
  trigger_value: string | number;
  trigger_meta?: number;
  sensor_no?: number;
  w_actions?: WorkflowAction[];
  enabled?: boolean;
  action_result?: WorkflowMessages;
}

/** One workflow as its group's page lists it. */
export interface TriggerEntry extends TriggerCondition {
  _id: string;
  enabled?: boolean;
  trigger_meta?: SwitchActionType | '';
  trigger_type_obj?: string;
  sensor_no?: number;
  trigger_device?: TriggerDeviceEntry;
  device_id?: string;
  actions: ActionDraft[];
  action_result?: WorkflowMessages;
}

export const triggerTypeCode = (kind: TriggerSensor, trigger: string) =>
  `${TRIGGER_SENSORS[kind].short}_${trigger}`;

export function readTriggerType(code: string): Pick<TriggerCondition, 'sensor_type' | 'trigger_type'> {
  const [short, trigger] = code.split('_');
  const kind = (Object.keys(TRIGGER_SENSORS) as TriggerSensor[]).find(
    (kind) => TRIGGER_SENSORS[kind].short === short,
  );
  return {
    sensor_type: kind ?? UNCHOSEN,
    trigger_type: (trigger ?? UNCHOSEN) as TriggerCondition['trigger_type'],
  };
}

/** A trigger in words: "above", "turned ON", "opened". */
export function triggerText(trigger: string, sensor: string, value: unknown): string {
  const isOne = value === 1 || value === '1';
  switch (sensor) {
    case 'switch':
      return `turned ${isOne ? 'ON' : 'OFF'}`;
    case 'gas':
      return trigger === 'above' ? 'detected' : 'not detected';
    case 'door':
      return isOne ? 'closed' : 'opened';
    case 'mot':
    case 'motion':
      return value === 1 ? 'detected' : 'not detected';
  }
  return trigger;
}

/** A value as it is stored, or why it can't be. */
export function checkTriggerValue(
  kind: TriggerSensor,
  value: string | number | undefined,
): { value: string | number } | { fault: string } {
  const { range } = sensorOf(kind);
  const number = parseInt(String(value), 10);
  if (!range) return { value: number };
  const { min, max, fault } = range;
  return number >= min && number <= max
    ? { value: String(number) }
    : { fault: `Invalid ${fault}, It must be in between ${min} and ${max}` };
}

const nameIn = (name: string, joint: string, room: string) => (room ? `${name}${joint}${room}` : name);

/** The switches of the home that can set something off. */
export const triggerSwitches = (rooms: DeviceGroup[]): TriggerDeviceEntry[] =>
  namedRooms(rooms).flatMap(({ room_name = '', devices }) =>
    devices.flatMap((device) =>
      (device.switch_appliances ?? [])
        .filter((channel) => isShown(channel) && channel.switch_type !== 'curtain')
        .map((channel) => ({
          ...entryOf(device, room_name),
          str: nameIn(channel.name, ' - ', room_name),
          device_name: channel.name,
          switch_no: channel.switch_no,
          switch_type: channel.switch_type,
        })),
    ),
  );

/** The devices of the group's room, and those outside rooms, that have a sensor; of the given kind, if any. */
export function triggerSensors(
  rooms: DeviceGroup[],
  room: string,
  kind?: TriggerSensor,
): TriggerDeviceEntry[] {
  const nearby = namedRooms(rooms).filter(({ room_id }) => room_id === room || room_id === OUTSIDE_ROOMS);
  return nearby.flatMap(({ room_name = '', devices }) =>
    devices
      .filter((device) => {
        const can = (capability: string) =>
          checkSensorSupport(factoryRecord(device), device.dynamic_attributes, capability);
        if (!can('can_have_sensors')) return false;
        if (kind === 'door') return !!CONTACT_DETECTORS[device.device_type];
        return !kind || can(sensorOf(kind).capability ?? '');
      })
      .map((device) => ({
        ...entryOf(device, room_name),
        dynamic_attributes: device.dynamic_attributes ?? {},
      })),
  );
}

const OUTSIDE_ROOMS = 'others';

/** The devices outside rooms may come with an id, without, or both. */
function namedRooms(rooms: DeviceGroup[]): DeviceGroup[] {
  const outside = rooms.findLast(({ room_id }) => !room_id || room_id === OUTSIDE_ROOMS);
  const named = rooms.filter(({ room_id }) => room_id && room_id !== OUTSIDE_ROOMS);
  return outside ? [...named, { ...outside, room_id: OUTSIDE_ROOMS }] : named;
}

const entryOf = (device: UserDevice, room: string): TriggerDeviceEntry => ({
  str: nameIn(device.device_name, ' in ', room),
  room_name_str: room,
  device_name: device.device_name,
  id: device._id,
  qd_id: device.qd_id,
  device_info: factoryRecord(device),
});

/** What a stored workflow watches; nothing once the home lacks the device. */
export function watchedDevice(
  { device_id, w_type, sensor_no }: WorkflowRecord,
  rooms: DeviceGroup[],
): TriggerDeviceEntry | undefined {
  const room = rooms.findLast(({ devices }) => devices.some(({ _id }) => _id === device_id));
  const device = room?.devices.find(({ _id }) => _id === device_id);
  if (!device) return undefined;
  const { room_name = '' } = room!;
  // Without the factory's record: what was stored once isn't questioned again.
  const entry = { ...entryOf(device, room_name), device_info: undefined };
  if (w_type !== 'switch_equal') return entry;
  const channel = device.switch_appliances?.find(
    ({ switch_no }: SwitchAppliance) => switch_no === Number(sensor_no),
  );
  const name = channel?.name ?? device.device_name;
  return { ...entry, str: nameIn(name, ' in ', room_name), device_name: name, switch_no: Number(sensor_no) };
}

export interface TriggerConflict {
  header: string;
  message: string;
}

/**
 * On one device, a limit from above never lies over one from below, whichever group they belong to, and none stands
 * there twice.
 */
export function findConflict(
  { sensor_type, trigger_type, trigger_value }: TriggerCondition,
  existing: Pick<WorkflowRecord, 'w_type' | 'trigger_value'>[],
): TriggerConflict | undefined {
  if (trigger_type !== 'above' && trigger_type !== 'below') return undefined;
  const { short } = TRIGGER_SENSORS[sensor_type as TriggerSensor];
  const value = parseInt(String(trigger_value), 10);
  for (const { w_type, trigger_value: other } of existing) {
    if (w_type === `${short}_${trigger_type}`)
      return {
        header: 'Already Exists',
        message: `${sensor_type} ${trigger_type} already exists for selected device`,
      };
    const limit = parseInt(String(other), 10);
    if (w_type.split('_')[0] === short && (trigger_type === 'below' ? limit < value : limit > value))
      return { header: 'Invalid Value', message: `${sensor_type} ${trigger_type} ${other} is accepted` };
  }
  return undefined;
}

/** Whether a device chosen for one sensor kind can serve another: what isn't known of it doesn't count against it. */
export function supportsSensor(
  kind: TriggerSensor,
  { device_info, dynamic_attributes }: TriggerDeviceEntry,
): boolean {
  const { capability } = sensorOf(kind);
  if (!device_info || !capability || kind === 'motion') return true;
  return (
    !!device_info.sensors_capability?.[capability] ||
    checkSensorSupport(device_info, dynamic_attributes, kind)
  );
}

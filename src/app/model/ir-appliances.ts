import { checkSensorSupport } from './capabilities';
import type { AcState } from './codeset';
import type { FactoryDeviceInfo, HomeDevices, UserDevice } from './device';
import { factoryRecord } from './home-devices';
import { serverId } from './ids';

/** The device that sends the codes of an appliance. */
export type Blaster = Pick<UserDevice, '_id' | 'qd_id' | 'device_name'>;

/** An appliance that a blaster of the home drives by infrared. */
export interface IrAppliance {
  _id: string;
  name: string;
  /** A `value` of `REMOTE_TYPES`. */
  type: string;
  /** Of a set-top box the name of its provider. */
  brand?: string;
  /** The codeset's id. */
  remote_codeset?: string | null;
  stb_provider_id?: string | null;
  room_id?: { _id: string; name: string } | null;
  /** Older records name a missing one in words. */
  paired_ud?: Blaster | 'null' | 'undefined' | null;
  paired_appliance?: { app_type: string; appliance?: string } | null;
  meta?: { aliases?: Record<string, string>; [field: string]: unknown };
  /** What an air conditioner was last told, as far as the backend knows. */
  currentState?: AcState;
}

/** The home's infrared appliances, and the blasters that speak to them by their `qd_id`. */
export interface IrAppliances {
  appliances: IrAppliance[];
  devices?: Record<string, FactoryDeviceInfo>;
}

/** Whose channels a set-top box receives. */
export interface SetTopBoxProvider {
  id: string;
  name: string;
}

interface RemoteType {
  name: string;
  /** What records hold. */
  value: string;
  /** Its glyph, or two pictures: as it is, and chosen. */
  icon?: string;
  pictures?: [string, string];
}

export const SET_TOP_BOX = 'Set Top Box';

export const REMOTE_TYPES: readonly RemoteType[] = [
  { name: 'Set Top Box', value: SET_TOP_BOX, icon: 'Set-Top-Box' },
  { name: 'Air Conditioner', value: 'Air Conditioner', icon: 'Air-Conditioner' },
  { name: 'TV', value: 'TV', icon: 'TV' },
  { name: 'Projector', value: 'Projector', icon: 'Projector' },
  { name: 'Media Streamer', value: 'Media Streamer', icon: 'Media-Streamer' },
  {
    name: 'AV Receiver / Sound Bar',
    value: 'AV Receiver',
    pictures: ['assets/img/AV Receiver.png', 'assets/img/AV Receiver Active.png'],
  },
  { name: 'Disc Player', value: 'Disc Player', icon: 'Disc-Player' },
  {
    name: 'Home Automation',
    value: 'Home Automation',
    pictures: ['assets/img/Home Automation.png', 'assets/img/Home Automation Active.png'],
  },
  { name: 'Fan', value: 'Fan', icon: 'Ceiling-Fans' },
];

export const blasterOf = ({ paired_ud }: IrAppliance): Blaster | undefined =>
  paired_ud && typeof paired_ud === 'object' ? paired_ud : undefined;

export const findAppliance = (appliances: IrAppliance[], id: string): IrAppliance | undefined =>
  appliances.find((appliance) => serverId(appliance) === serverId(id));

/** Devices as they stand in a home: those of a room, or those that stand in none. */
export interface DeviceGroup {
  room_id?: string;
  room_name?: string;
  devices: UserDevice[];
}

export const groupsOf = ({ rooms = [], other_devices = [] }: Partial<HomeDevices>): DeviceGroup[] => [
  ...rooms,
  { devices: other_devices },
];

export const recordsByDevice = (groups: DeviceGroup[]): Record<string, FactoryDeviceInfo | undefined> =>
  Object.fromEntries(
    groups.flatMap(({ devices }) => devices.map((device) => [device.qd_id, factoryRecord(device)])),
  );

const canBlast = (device: UserDevice) =>
  checkSensorSupport(factoryRecord(device), device.dynamic_attributes, 'IR');

/** What can send infrared, in its groups. */
export const blastersOf = (groups: DeviceGroup[]): DeviceGroup[] =>
  groups.map((group) => ({ ...group, devices: group.devices.filter(canBlast) }));

/** The blasters to choose from for an appliance: first those of its room, then all others as one group. */
export function blastersFor(groups: DeviceGroup[], room: string | undefined): DeviceGroup[] {
  const blasters = blastersOf(groups);
  const here = blasters.filter(({ room_id }) => room_id && room_id === room);
  const outside = blasters.filter(({ room_id }) => !room_id);
  const elsewhere = blasters.filter((group) => !here.includes(group) && !outside.includes(group));
  const others = [...outside, ...elsewhere].flatMap(({ devices }) => devices);
  return [...here, { devices: others }].filter(({ devices }) => devices.length);
}

/** A TV that a remote of another appliance can switch on as well. */
export interface DrivenTv extends IrAppliance {
  qd_id: string;
  sb_id: string;
  room_name: string | undefined;
}

/** The TVs that a blaster speaks to, each with where it stands and what drives it. */
export const drivenTvs = (appliances: IrAppliance[]): DrivenTv[] =>
  appliances.flatMap((appliance) => {
    const blaster = blasterOf(appliance);
    if (appliance.type !== 'TV' || !blaster) return [];
    const { qd_id, _id: sb_id } = blaster;
    return [Object.assign(appliance, { qd_id, sb_id, room_name: appliance.room_id?.name })];
  });

/** The rooms in which appliances stand, in the order in which they come up. */
export const roomsOf = (appliances: IrAppliance[]): { _id: string; name: string }[] => [
  ...new Map(appliances.flatMap(({ room_id }) => (room_id ? [[room_id._id, room_id]] : []))).values(),
];

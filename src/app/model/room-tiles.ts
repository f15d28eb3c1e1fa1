import { appliancePicture, hasTile } from './appliances';
import type { FactoryDeviceInfo, UserDevice } from './device';
import { asAppliance, factoryRecord, isShown } from './home-devices';
import type { AvailableDevice } from './home-devices';
import type { HomeRooms, RoomEntry } from './home';
import { deviceIDToMacID } from './ids';
import { sorter } from './lists';
import {
  LOCKS,
  MOTORS,
  QR_DOORBELLS,
  SENSORS,
  SENSOR_HUB,
  TT_GATEWAYS,
  TY_HOME_CAM,
} from './tables/device-types';

/** A room with what its tile shows of it. */
export interface RoomTile extends RoomEntry {
  /** None of its devices has been heard from, or a request about the room runs. */
  show_loader?: boolean;
  /** The stem of its picture's name. */
  room_image?: string;
}

/** A device outside the rooms that is no set of switches: it has a screen of its own. */
export interface DeviceTile extends Omit<UserDevice, 'device_info'> {
  /** "MOTOR", "LOCK", or the model code of any other kind. */
  type: string;
  device_info: FactoryDeviceInfo;
  device_id: string;
  UDid: string;
  device_features?: { recipes?: { isEnabled?: boolean } };
}

/** The rooms in their places. A place that is missing or taken is given anew, after all others. */
export function orderRooms<Room extends Pick<RoomEntry, 'room_index'>>(rooms: Room[]): Room[] {
  const taken = new Set<number>();
  let last = rooms.length;
  for (const room of rooms) {
    if (!room.room_index || taken.has(room.room_index)) room.room_index = ++last;
    taken.add(room.room_index);
  }
  return sorter(rooms, 'room_index');
}

/** How many pictures there are of each kind of room, for the looks 3 and 4. */
const ROOM_PICTURES: Record<string, readonly [look3: number, look4: number]> = {
  bedroom: [4, 4],
  kitchen: [3, 1],
  bathroom: [3, 2],
  'living room': [3, 2],
  'dining room': [2, 1],
  porch: [1, 2],
  other: [3, 2],
};

const SAME_KIND: Record<string, string> = {
  hall: 'living room',
  sittingroom: 'living room',
  livingroom: 'living room',
  study: 'other',
};

/** Gives each room a picture of its kind; they take turns. */
export function setRoomImages(rooms: Pick<RoomTile, 'room_type' | 'room_image'>[], look: 3 | 4) {
  const used: Record<string, number> = {};
  for (const room of rooms) {
    const type = room.room_type?.toLowerCase() ?? '';
    const named = SAME_KIND[type] ?? type;
    const kind = ROOM_PICTURES[named] ? named : 'other';
    const turn = (used[kind] ??= 0) % ROOM_PICTURES[kind][look - 3];
    room.room_image = kind.replace(' ', '') + (turn + 1);
    used[kind]++;
  }
}

const OWN_TYPES = [SENSORS, QR_DOORBELLS, TY_HOME_CAM, SENSOR_HUB];

/** The device as a tile; nothing for one that is shown by its switches, if it has any. */
export function deviceTile(device: UserDevice): DeviceTile | undefined {
  const device_info = factoryRecord(device);
  const model = device_info?.dev_type ?? '';
  const own = hasTile(model, 'outside') || OWN_TYPES.some((models) => models[model]) ? model : undefined;
  const type = MOTORS[model] ? 'MOTOR' : LOCKS[model] ? 'LOCK' : own;
  if (!device_info || !type) return undefined;
  return { ...asAppliance(device), type, device_info };
}

const CAMERA = ['products/CAMERA', 'products/CAMERA', 'stock2/CAMERA'] as const;

/** Pictures by a tile's type: for look 1, for the looks 2 and 3, for look 4. Not every type has one in each; appliances look alike in all. */
const DEVICE_PICTURES: Record<string, readonly [string, string?, string?]> = {
  MOTOR: ['products/AGRI_STARTER', 'products/AGRI_STARTER', 'stock2/AGRI_STARTER'],
  LOCK: ['products/LATCH_UNIT', 'products/LATCH_UNIT', 'stock2/LATCH_UNIT'],
  HOME_CAM: CAMERA,
  VIDEO_BELL_MAX: CAMERA,
  QR_DOORBELL: ['products/QR_DOORBELL', 'products/QR_DOORBELL', 'stock2/QR_DOORBELL'],
  CONTACT_DETECTOR: ['contact_detector', 'contact_detector', 'stock2/contact_detector'],
  GAS_DETECTOR: ['gas_detector'],
  MOVE_DETECTOR: ['move_detector'],
  SMOKE_DETECTOR: ['smoke_detector'],
  SENSOR_HUB: ['gas_detector', 'contact_detector', 'stock2/CAMERA'],
};

export function devicePicture(type: string, look: number): string | undefined {
  const stem = appliancePicture(type) ?? DEVICE_PICTURES[type]?.[Math.floor(look / 2)];
  return stem && `assets/img/${stem}.png`;
}

/** What a lock's screen knows a gateway by. */
export type LockGateway = Pick<UserDevice, 'qd_id' | 'device_name'>;

/** The home's gateways for locks, wherever they stand. One in a room is known by the room's name. */
export const lockGateways = ({ rooms, other_devices }: HomeRooms): LockGateway[] => [
  ...rooms.flatMap(({ room_name, device_info }) =>
    device_info
      .filter(({ device_type }) => TT_GATEWAYS[device_type])
      .map((device) => ({ device_name: room_name, ...device, qd_id: device.device_id })),
  ),
  ...other_devices.filter(({ device_type }) => TT_GATEWAYS[device_type]),
];

/** What the screen of a lock is given. */
export const lockInputs = (lock_obj: DeviceTile, gateway_list: LockGateway[]) => ({
  mac_id: deviceIDToMacID(lock_obj.qd_id),
  lock_obj,
  gateway_list,
});

export const countOn = (devices: AvailableDevice[]): number =>
  devices.flatMap(({ switch_appliances = [] }) =>
    switch_appliances.filter((channel) => isShown(channel) && channel.isActive1),
  ).length;

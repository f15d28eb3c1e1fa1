import { checkSensorSupport } from './capabilities';
import type {
  DeviceReachability,
  FactoryDeviceInfo,
  HomeDevices,
  RoomDevice,
  SwitchAppliance,
  UserDevice,
} from './device';
import type { Readings } from './home-readings';
import type { SwitchChannel } from './switch-channel';

/** A device of the home's list, with the room that it stands in, if any. */
export interface ListedDevice extends UserDevice {
  room_name?: string;
}

/** A device's record with what it does right now. `on_available` is absent until the device was heard or missed. */
export interface AvailableDevice extends UserDevice, DeviceReachability {
  switch_appliances?: SwitchChannel[];
  /** When it told how its channels are, in ms: that counts more than what the backend knows. */
  reported_at?: number;
  sns?: Readings;
}

export const canBeReached = ({ on_available, off_available }: DeviceReachability = {}) =>
  !!(on_available || off_available);

/** Whether users see a channel: they can hide it. */
export const isShown = ({ show_in_app }: Pick<SwitchAppliance, 'show_in_app'>) => !!(show_in_app ?? true);

/** What the factory wrote of a device: some answers hold it in a list. */
export const factoryRecord = <Info extends object = FactoryDeviceInfo>({
  device_info,
}: {
  device_info?: Info | Info[];
}): Info | undefined => (Array.isArray(device_info) ? device_info[0] : device_info);

/** The device in the form in which screens of appliances take it, with its ids under the names of a channel's. */
export const asAppliance = <Device extends Pick<UserDevice, '_id' | 'qd_id'>>(device: Device) => ({
  ...device,
  device_id: device.qd_id,
  UDid: device._id,
});

export const deviceName = ({ device_name, name = '' }: Pick<UserDevice, 'device_name' | 'name'>) =>
  device_name || name;

/** All devices of a home: those in rooms, room by room, then the others. */
export const listDevices = ({ rooms = [], other_devices = [] }: Partial<HomeDevices>): ListedDevice[] => [
  ...rooms.flatMap(({ room_id, room_name, devices }) =>
    devices.map((device) => ({ ...device, room_id, room_name })),
  ),
  ...other_devices,
];

/** The device in the form in which a room lists it. */
export const asRoomDevice = (device: UserDevice): RoomDevice => {
  const { _id: UDid, meta: ud_meta, switch_appliances: switchAppliances, device_info: _, ...rest } = device;
  return { ...factoryRecord(device), ...rest, UDid, ud_meta, switchAppliances };
};

export type SwitchStatus = 'Online' | 'Offline' | 'unReachable';

/** The channels that are on, those that are off, or those of devices that answer on no road. */
export const switchesByStatus = (
  status: SwitchStatus,
  devices: ListedDevice[],
  available: Record<string, AvailableDevice>,
) =>
  devices.flatMap(({ qd_id, room_name: roomName = '' }) => {
    const device = available[qd_id];
    const statusOf = ({ isActive1 }: SwitchChannel): SwitchStatus =>
      !canBeReached(device) ? 'unReachable' : isActive1 ? 'Online' : 'Offline';
    return (device.switch_appliances ?? [])
      .filter((channel) => isShown(channel) && statusOf(channel) === status)
      .map(({ name: switchName }) => ({ switchName, roomName }));
  });

/** Whose energy is asked for: the ids of the devices and, for an estimate, the switches of each of them. */
export function energyScope({ rooms = [], other_devices = [] }: Partial<HomeDevices>) {
  const inRooms = rooms.flatMap(({ devices }) => devices);
  const known = inRooms.filter(factoryRecord);
  const idOf = (device: UserDevice) => factoryRecord(device)!.device_id;
  return {
    deviceid_list: [...known.map(idOf), ...other_devices.map(({ qd_id }) => qd_id)],
    devices_switch_count_obj: Object.fromEntries(
      known.map((device) => [idOf(device), (device.switch_appliances ?? []).map(({ _id }) => _id)]),
    ),
    isMetered: [...inRooms, ...other_devices].some((device) =>
      checkSensorSupport(factoryRecord(device), device.dynamic_attributes, 'reports_power'),
    ),
  };
}

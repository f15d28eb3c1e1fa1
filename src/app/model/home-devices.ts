import { checkSensorSupport } from './capabilities';
import type { DeviceReachability, FactoryDeviceInfo, HomeDevices, UserDevice } from './device';
import type { Readings } from './home-readings';

/** A device of the home's list, with the room that it stands in, if any. */
export interface ListedDevice extends UserDevice {
  room_name?: string;
}

/** A device's record with what it does right now. `on_available` is absent until the device was heard or missed. */
export interface AvailableDevice extends Omit<UserDevice, 'relays'>, DeviceReachability {
  sns?: Readings;
}

export const factoryRecord = ({
  device_info,
}: Pick<UserDevice, 'device_info'>): FactoryDeviceInfo | undefined =>
  Array.isArray(device_info) ? device_info[0] : device_info;

export const deviceName = ({ device_name, name = '' }: Pick<UserDevice, 'device_name' | 'name'>) =>
  device_name || name;

/** All devices of a home: those in rooms, room by room, then the others. */
export const listDevices = ({ rooms = [], other_devices = [] }: Partial<HomeDevices>): ListedDevice[] => [
  ...rooms.flatMap(({ room_id, room_name, devices }) =>
    devices.map((device) => ({ ...device, room_id, room_name })),
  ),
  ...other_devices,
];

/** Every device's record by its `qd_id`. What was heard of a device holds until it is heard again. */
export function availabilityOf(
  { rooms = [], other_devices = [] }: Partial<HomeDevices>,
  known: Record<string, AvailableDevice>,
): Record<string, AvailableDevice> {
  const devices = [...rooms.flatMap((room) => room.devices), ...other_devices];
  return Object.fromEntries(
    devices.map((device) => {
      const { relays, on_available, off_available, sns } = known[device.qd_id] ?? {};
      return [device.qd_id, Object.assign(device, { relays, on_available, off_available, sns })];
    }),
  );
}

export const countSwitches = (devices: Pick<UserDevice, 'switch_appliances'>[]) =>
  devices.reduce((sum, { switch_appliances }) => sum + (switch_appliances?.length ?? 0), 0);

/** The demo home's devices answer without a state: nothing is on there. */
const relaysOf = ({ relays, switch_appliances = [] }: AvailableDevice) =>
  relays?.length === 0 ? switch_appliances.map(() => 0) : (relays ?? []);

/** How many channels are on and how many off, over all devices whose state is known. */
export function countRelays(devices: AvailableDevice[]) {
  const relays = devices.flatMap(relaysOf);
  const on = relays.filter(Boolean).length;
  return { on, off: relays.length - on };
}

export type SwitchStatus = 'Online' | 'Offline' | 'unReachable';

/** The channels that are on, those that are off, or those of devices that answer on no road. */
export const switchesByStatus = (
  status: SwitchStatus,
  devices: ListedDevice[],
  available: Record<string, AvailableDevice>,
) =>
  devices.flatMap(({ qd_id, room_name: roomName = '' }) => {
    const device = available[qd_id];
    const { switch_appliances: channels = [] } = device;
    const isReachable = device.on_available || device.off_available;
    if (status === 'unReachable')
      return isReachable ? [] : channels.map(({ name }) => ({ switchName: name, roomName }));
    if (!isReachable || (status === 'Offline' && !channels.length)) return [];
    return relaysOf(device).flatMap((relay, at) => {
      const switchName = channels.find(({ switch_no }) => switch_no === at + 1)?.name ?? '';
      return !!relay === (status === 'Online') ? { switchName, roomName } : [];
    });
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

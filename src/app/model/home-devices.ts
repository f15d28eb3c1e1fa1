import type { DeviceReachability, FactoryDeviceInfo, HomeDevices, UserDevice } from './device';

/** A device of the home's list, with the room that it stands in, if any. */
export interface ListedDevice extends UserDevice {
  room_name?: string;
}

/** A device's record with what it does right now. `on_available` is absent until the device was heard or missed. */
export interface AvailableDevice extends Omit<UserDevice, 'relays'>, DeviceReachability {}

export const factoryRecord = ({
  device_info,
}: Pick<UserDevice, 'device_info'>): FactoryDeviceInfo | undefined =>
  Array.isArray(device_info) ? device_info[0] : device_info;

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
      const { relays, on_available, off_available } = known[device.qd_id] ?? {};
      return [device.qd_id, Object.assign(device, { relays, on_available, off_available })];
    }),
  );
}

export const countSwitches = (devices: Pick<UserDevice, 'switch_appliances'>[]) =>
  devices.reduce((sum, { switch_appliances }) => sum + (switch_appliances?.length ?? 0), 0);

/** The channels that are on, each with its device. */
export const switchesOn = (devices: ListedDevice[], available: Record<string, AvailableDevice>) =>
  devices.flatMap((device) =>
    (device.switch_appliances ?? [])
      .filter(({ switch_no }) => available[device.qd_id].relays?.[switch_no - 1])
      .map((channel) => ({ channel, device })),
  );

/** How many channels are on and how many off, over all devices whose state is known. */
export function countRelays(devices: AvailableDevice[]) {
  // The demo home's devices answer without a state: nothing is on there.
  const relays = devices.flatMap(({ relays, switch_appliances = [] }) =>
    relays?.length === 0 ? switch_appliances.map(() => 0) : (relays ?? []),
  );
  const on = relays.filter(Boolean).length;
  return { on, off: relays.length - on };
}

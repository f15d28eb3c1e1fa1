import type { HomeDevices, UserDevice } from './device';

/** Something that the user bought of the maker and that isn't connected to the app. */
export interface NonIotDevice {
  deviceType: string;
  deviceId: string;
  display_color?: string;
  warrantyStartDate?: string;
  warrantyExpiryDate?: string;
}

/** The devices of a room, or, without a room, all others. */
export interface DeviceSection<Device = UserDevice> {
  room_name?: string;
  room_id?: string;
  devices: Device[];
  open: boolean;
}

/**
 * A home's devices by room. A section stays open or closed as it is in `before`; at first the given room's is open, or
 * without one the first and that of devices without a room.
 */
export function sectionsOf(
  { rooms, other_devices }: HomeDevices,
  room?: string,
  before: DeviceSection[] = [],
): DeviceSection[] {
  const others = other_devices.length ? [{ devices: other_devices }] : [];
  const sections: Omit<DeviceSection, 'open'>[] = [...rooms, ...others];
  return sections.map(({ room_id, room_name, devices }, at) => {
    const known = before.find((section) => section.room_id === room_id);
    const open = known?.open ?? (room ? room_id === room : at === 0 || !room_id);
    return { room_id, room_name, devices, open };
  });
}

import type { HomeDevices } from './device';
import { CURTAINS } from './tables/device-types';
import { validateNameForAlphaSpaces } from './texts';

type ListedRoom = Pick<HomeDevices['rooms'][number], 'room_id' | 'devices'> & { room_name?: string };

/**
 * The rooms with something to switch, the devices outside rooms last as room "others". With `all`, the rooms that
 * have any device.
 */
export function getSwitchesListFromRoomFormat(
  { rooms = [], other_devices = [] }: Partial<HomeDevices>,
  all = false,
): ListedRoom[] {
  return [...rooms, { room_id: 'others', devices: other_devices }].filter(({ devices }) =>
    devices.some((device) => all || device.switch_appliances?.length || CURTAINS[device.device_type]),
  );
}

/** What keeps a name from being a room's: the last part of the key of the text that says so. */
export function roomNameFault(name: string): 'nameError' | 'noSpecial' | undefined {
  if (!name) return 'nameError';
  return validateNameForAlphaSpaces(name) ? undefined : 'noSpecial';
}

import type { Appliance } from './appliances';
import type { GroupControlRecord, RoomDevice } from './device';
import { ENERGY_METERS, KETTLES, SENSORS, SENSOR_HUB, THERMOSTATS } from './tables/device-types';
import type { ModelSet } from './tables/device-types';

/** The model's code is its `device_type`. */
export type TiledDevice = RoomDevice & Appliance;

export type DeviceTile =
  | { deviceType: 'GROUP'; id: string; name: string; item: GroupControlRecord }
  | { deviceType: DeviceTileKind; id: string; name: string; item: TiledDevice };

/** What isn't switched by channels, in the order in which a room shows it. All sensors are of one kind here. */
const KINDS = {
  THERMOSTAT: THERMOSTATS,
  CONTACT_DETECTOR: SENSORS,
  KETTLE: KETTLES,
  GRINDER: { GRINDER: 1 } as ModelSet,
  GROUP: {} as ModelSet,
  SENSOR_HUB,
  ENERGY_METER: ENERGY_METERS,
};
export type DeviceTileKind = Exclude<keyof typeof KINDS, 'GROUP'>;

/** Without the backend only groups and sensor hubs have something to offer. */
const OFFLINE: string[] = ['GROUP', 'SENSOR_HUB'];

export function deviceTiles(
  devices: Record<string, RoomDevice>,
  groups: readonly GroupControlRecord[],
  isOnline: boolean,
): DeviceTile[] {
  const kinds = Object.keys(KINDS) as (keyof typeof KINDS)[];
  return kinds
    .filter((kind) => isOnline || OFFLINE.includes(kind))
    .flatMap((deviceType): DeviceTile[] => {
      if (deviceType === 'GROUP')
        return groups.map((item) => ({ deviceType, id: item._id, name: item.name, item }));
      return Object.entries(devices).flatMap(([device_id, device]) => {
        const device_type = device.device_Type?.identifier;
        if (!device_type || !KINDS[deviceType][device_type]) return [];
        const item = { ...device, _id: device.UDid, qd_id: device_id, device_id, device_type };
        return [{ deviceType, id: device_id, name: device.device_name, item }];
      });
    });
}

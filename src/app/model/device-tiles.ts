import { tiledAppliances } from './appliances';
import type { Appliance, ApplianceModel } from './appliances';
import type { GroupControlRecord, RoomDevice } from './device';
import { ENERGY_METERS, SENSORS, SENSOR_HUB, THERMOSTATS } from './tables/device-types';
import type { ModelSet } from './tables/device-types';

/** The model's code is its `device_type`. */
export type TiledDevice = RoomDevice & Appliance;

/** All sensors are of one kind here. */
type Kind = 'THERMOSTAT' | 'CONTACT_DETECTOR' | 'SENSOR_HUB' | 'ENERGY_METER' | ApplianceModel;

export type RoomDeviceTile =
  | { deviceType: 'GROUP'; id: string; name: string; item: GroupControlRecord }
  | { deviceType: Kind; id: string; name: string; item: TiledDevice };

/** What isn't switched by channels, in the order in which a room shows it. */
const KINDS: [Kind | 'GROUP', ModelSet][] = [
  ['THERMOSTAT', THERMOSTATS],
  ['CONTACT_DETECTOR', SENSORS],
  ...tiledAppliances('room').map((model): [Kind, ModelSet] => [model, { [model]: 1 }]),
  ['GROUP', {}],
  ['SENSOR_HUB', SENSOR_HUB],
  ['ENERGY_METER', ENERGY_METERS],
];

/** Without the backend only groups and sensor hubs have something to offer. */
const OFFLINE: string[] = ['GROUP', 'SENSOR_HUB'];

export function deviceTiles(
  devices: Record<string, RoomDevice>,
  groups: readonly GroupControlRecord[],
  isOnline: boolean,
): RoomDeviceTile[] {
  return KINDS.filter(([kind]) => isOnline || OFFLINE.includes(kind)).flatMap(
    ([deviceType, models]): RoomDeviceTile[] => {
      if (deviceType === 'GROUP')
        return groups.map((item) => ({ deviceType, id: item._id, name: item.name, item }));
      return Object.entries(devices).flatMap(([device_id, device]) => {
        const device_type = device.device_Type?.identifier;
        if (!device_type || !models[device_type]) return [];
        const item = { ...device, _id: device.UDid, qd_id: device_id, device_id, device_type };
        return [{ deviceType, id: device_id, name: device.device_name, item }];
      });
    },
  );
}

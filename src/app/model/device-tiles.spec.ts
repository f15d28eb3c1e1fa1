/*
 * Checks which devices and groups become tiles, and in which order, with and without the backend.
 */
import type { GroupControlRecord, RoomDevice } from './device';
import { deviceTiles } from './device-tiles';

it.each([
  [true, ['THERMOSTAT', 'CONTACT_DETECTOR', 'KETTLE', 'GROUP', 'SENSOR_HUB', 'ENERGY_METER']],
  [false, ['GROUP', 'SENSOR_HUB']],
])('tiles what has no channels (online: %s)', (isOnline, kinds) => {
  // The order differs from the expected one on purpose: tiles follow the order of kinds, not that
  // of the devices.
  const models = [
    'MESH_GATEWAY',
    'OTG',
    'POWER_GAUGE_1P',
    'SENSOR_HUB',
    'KETTLE',
    'GAS_DETECTOR',
    'THERMOSTAT',
  ];
  const devices = Object.fromEntries(
    models.map((identifier) => [identifier, { device_Type: { identifier } } as RoomDevice]),
  );
  // A device without a model gets no tile.
  const tiles = deviceTiles(
    { ...devices, odd: {} as RoomDevice },
    [{ _id: 'g' } as GroupControlRecord],
    isOnline,
  );
  expect(tiles.map(({ deviceType }) => deviceType)).toEqual(kinds);
});

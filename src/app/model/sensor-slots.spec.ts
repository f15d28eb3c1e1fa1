/*
 * Checks the way from a flat config to the sensor chosen in each slot, and back. A choice is an
 * index into the slot's sensors, and the config's keys come from templates filled with the slot's
 * number, counted from 1.
 */
import { NO_SENSOR, selectedSensors, sensorConfig } from './sensor-slots';
import type { SensorSettings } from './sensor-slots';

describe('sensor slots', () => {
  const sensor = (name: string, type: number, ...more: { name: string; value: unknown }[]) => ({
    name,
    type,
    presence_settings_name: 'presence_settings',
    mandate_settings: [{ name: 'type_setting', value: type }, ...more],
  });
  const sensors = [sensor('Motion', 2), sensor('Gas', 3, { name: 'limit', value: 120 })];
  const settings: SensorSettings = {
    supported_sensors: [
      { slot_name: 'Left', sensors },
      { slot_name: 'Right', sensors },
    ],
    all_settings: {
      presence_settings: 'S{slotId}P',
      type_setting: 'S{slotId}T',
      limit: 'L{slotId}_{slotId}',
    },
  };

  // Type 3 is Gas, at index 1. Presence 0 outweighs a type that is set, and an unknown type gives
  // undefined, distinct from NO_SENSOR.
  it.each([
    ['nothing known', {}, [NO_SENSOR, NO_SENSOR]],
    ['numbers as text', { S1P: '1', S1T: '3', S2P: 0, S2T: 2 }, [1, NO_SENSOR]],
    ['a sensor without a type', { S1P: 1, S1T: 0, S2P: 1 }, [NO_SENSOR, NO_SENSOR]],
    ['a sensor that the slot has no choice for', { S1P: 1, S1T: 9, S2P: 1, S2T: 2 }, [undefined, 0]],
  ])('reads %s', (_, config, selected) => {
    expect(selectedSensors(settings, config)).toEqual(selected);
  });

  // Only the first {slotId} of a template is filled in. An undefined choice writes presence but no
  // type.
  it.each([
    [[1, NO_SENSOR], { S1P: 1, S1T: 3, 'L1_{slotId}': 120, S2P: 0 }],
    [[undefined, 0], { S1P: 1, S2P: 1, S2T: 2 }],
  ])('writes %j', (selected, config) => {
    expect(sensorConfig(settings, selected)).toEqual(config);
  });
});

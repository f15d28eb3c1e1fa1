import type { DeviceConfig } from './additional-settings';

/** One kind of sensor that fits a slot. */
export interface SensorChoice {
  name: string;
  /** How the device calls it. */
  type: number | string;
  presence_settings_name: string;
  mandate_settings: { name: string; value: unknown }[];
}

export interface SensorSlot {
  slot_name: string;
  sensors: SensorChoice[];
}

/** The slots of a device in their order, and how its settings for them are called: "{slotId}" stands for the number. */
export interface SensorSettings {
  supported_sensors: SensorSlot[];
  all_settings: Record<string, string>;
}

/** Stands for an empty slot. */
export const NO_SENSOR = -1;

const keyOf = ({ all_settings }: SensorSettings, name: string, slot: number) =>
  all_settings[name].replace('{slotId}', String(slot + 1));

const isSame = (one: unknown, other: unknown) => String(one) === String(other);

/** What sits in each slot, as its place among the slot's choices; nothing for a sensor that isn't one of them. */
export const selectedSensors = (settings: SensorSettings, config: DeviceConfig): (number | undefined)[] =>
  settings.supported_sensors.map(({ sensors }, slot) => {
    const presence = sensors[0] && config[keyOf(settings, sensors[0].presence_settings_name, slot)];
    const type = config[keyOf(settings, 'type_setting', slot)];
    if (!isSame(presence, 1) || !type) return NO_SENSOR;
    const at = sensors.findIndex((sensor) => isSame(sensor.type, type));
    return at < 0 ? undefined : at;
  });

/** The selection as the device's own settings. */
export function sensorConfig(settings: SensorSettings, selected: (number | undefined)[]): DeviceConfig {
  const config: DeviceConfig = {};
  for (const [slot, { sensors }] of settings.supported_sensors.entries()) {
    const at = selected[slot];
    config[keyOf(settings, 'presence_settings', slot)] = at === NO_SENSOR ? 0 : 1;
    if (at === undefined) continue;
    for (const { name, value } of sensors[at]?.mandate_settings ?? [])
      config[keyOf(settings, name, slot)] = value;
  }
  return config;
}

import type { DeviceFlag, DynamicAttributes, FactoryDeviceInfo } from './device';

const SENSORS = ['temperature', 'humidity', 'IR', 'gas', 'motion', 'light'];

/**
 * Whether a device can do something: "temperature", "humidity", "IR", "gas", "motion", "light", "reports_power" or
 * "can_have_sensors". Its model says so, and the device's own attributes may say otherwise.
 */
export function checkSensorSupport(
  model: Pick<FactoryDeviceInfo, 'sensors_capability' | 'reports_power' | 'can_have_sensors'> | undefined,
  own: DynamicAttributes | undefined,
  capability: string,
): boolean {
  if (capability === 'reports_power' || capability === 'can_have_sensors')
    return decide(!!model?.[capability], own?.[capability], own?.[capability]?.value);
  if (!SENSORS.includes(capability)) return false;
  const sensors = own?.sensors_capability;
  const supported = decide(!!model?.sensors_capability?.[capability], sensors, sensors?.[capability]);
  return capability === 'IR' ? decide(supported, own?.sensor_type, own?.sensor_type?.value) : supported;
}

/** A missing value decides nothing; "0" and an empty text are a no. */
function decide(known: boolean, by: { override?: DeviceFlag } | undefined, value: DeviceFlag | undefined) {
  return by?.override && value !== undefined && value !== null ? Number(value) !== 0 : known;
}

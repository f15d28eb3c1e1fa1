import type { DeviceData } from './device';
import { normaliseVals } from './numbers';
import { SENSOR_CONF } from './tables/sensor-conf';

export type Detection = 'unreachable' | 'detected' | 'not_detected';

interface DeviceReadings {
  temperature?: number;
  humidity?: number;
  power?: number;
  current?: number;
  voltage?: number;
  pf?: number;
}

/** Readings of gas above it are an alarm. */
export const GAS_ALARM = 350;

/** What the devices of a room measure, taken together: 0 or "unreachable" until one of them tells. */
export class RoomReadings {
  temp = 0;
  hum = 0;
  mot: Detection = 'unreachable';
  lux = 0;
  gas: Detection = 'unreachable';
  dust = 0;
  /** In watts. */
  power = 0;
  private readonly devices = new Map<string, DeviceReadings>();

  /** What one of them measures: an energy meter tells of its own line. */
  of = (device_id: string) => this.devices.get(device_id);

  hear(device_id: string, { sns = {}, power }: DeviceData) {
    const device = this.devices.get(device_id) ?? {};
    this.devices.set(device_id, device);
    const values = (key: string) =>
      (Array.isArray(sns[key]) ? sns[key] : []).map((entry) => entry?.v ?? '').filter((v) => v !== '');

    for (const both of values('temphumid')) {
      const [temperature, humidity] = String(both).split(',').map(Number);
      if (temperature > 0 && temperature < 50) device.temperature = temperature;
      if (humidity >= 0) device.humidity = humidity;
    }
    // A sensor that isn't there sends 0.
    for (const value of values('temp')) device.temperature = parseInt(String(value)) || device.temperature;
    for (const value of values('humidity')) device.humidity = parseInt(String(value)) || device.humidity;
    for (const value of values('mot')) this.mot = Number(value) === 0 ? 'not_detected' : 'detected';
    for (const value of values('gas')) this.gas = Number(value) > GAS_ALARM ? 'detected' : 'not_detected';
    for (const { key, op_needed, normalise, normalise_range } of SENSOR_CONF) {
      if (op_needed) continue;
      const value = values(key).findLast(Boolean);
      if (value)
        this[key as 'lux' | 'dust'] = normalise
          ? normaliseVals(value, 0, normalise_range.max)
          : Number(value);
    }
    const { power: watts, ...electrical } = (power ?? {}) as Partial<
      Record<'power' | 'current' | 'voltage' | 'pf', unknown>
    >;
    if (watts !== undefined && watts !== null) device.power = Number(watts) || 0;
    for (const key of ['current', 'voltage', 'pf'] as const)
      device[key] = Number(electrical[key] ?? device[key] ?? 0);
    this.summarise();
  }

  private summarise() {
    const devices = [...this.devices.values()];
    const withTemperature = devices.filter(({ temperature }) => temperature);
    this.temp = mean(withTemperature.map(({ temperature }) => temperature));
    this.hum = mean(withTemperature.map(({ humidity }) => humidity));
    // Cents of a watt, without the tail that adding fractions leaves.
    this.power = Math.round(100 * devices.reduce((sum, { power = 0 }) => sum + power, 0)) / 100;
  }
}

/** The mean of the whole parts; 0 without any value. */
function mean(values: (number | undefined)[]): number {
  const known = values.filter((value) => value !== undefined);
  return known.reduce((sum, value) => sum + Math.trunc(value), 0) / (known.length || 1);
}

/*
 * Turns what devices report of their sensors into readings by kind, and those into tiles for
 * display. Reports are merged into a readings object that the caller owns and that is changed in
 * place; the tiles later look up the same keys, device by device, in the order of SENSOR_CONF.
 */
import type { DeviceData } from './device';
import type { ListedDevice } from './home-devices';
import { normaliseVals } from './numbers';
import { GAS_ALARM } from './room-readings';
import type { Detection } from './room-readings';
import { SENSOR_CONF } from './tables/sensor-conf';
import type { SensorKind } from './tables/sensor-conf';

/** What a sensor said last, and when that was heard. */
export interface SensorReading {
  val: unknown;
  ts: number;
}

/** By the kind's key in `SENSOR_CONF`. */
export type Readings = Partial<Record<string, SensorReading>>;

/** A reading with where it comes from. */
export interface SensorTile extends SensorReading {
  device: string;
  room?: string;
  sns: SensorKind;
}

/** Takes over what a device reports of its sensors. One that isn't there sends 0, except for motion. */
export function takeReadings(readings: Readings, sns: NonNullable<DeviceData['sns']>) {
  const ts = Date.now();
  for (const [kind, entries] of Object.entries(sns)) {
    for (const entry of Array.isArray(entries) ? entries : []) {
      // A value that readingsOf turns down yields no key, so the last good reading stays with its
      // old time.
      for (const [key, val] of Object.entries(readingsOf(kind, entry?.v))) readings[key] = { val, ts };
    }
  }
}

function readingsOf(kind: string, value: unknown): Record<string, unknown> {
  // Parses to an integer first, so 0, 0.4, an empty string and undefined all count as no reading.
  const isWhole = (number: unknown) => !!parseInt(String(number), 10);
  switch (kind) {
    case 'temphumid': {
      const [temp, hum] = String(value ?? '').split(',');
      // Each half is judged alone: "60,40" loses its temperature but keeps the humidity. Accepted
      // halves stay strings.
      const isPlausible = Number(temp) > 0 && Number(temp) < 50;
      return { ...(isPlausible && { temp }), ...(isWhole(hum) && { hum }) };
    }
    case 'temp':
      return isWhole(value) ? { temp: value } : {};
    case 'humidity':
      return isWhole(value) ? { hum: value } : {};
    case 'gas':
      return isWhole(value) ? { gas: detection(Number(value) > GAS_ALARM) } : {};
    case 'mot':
      // Zero means no motion and must be kept; just an empty or absent value is dropped.
      return (value ?? '') === '' ? {} : { mot: detection(Number(value) !== 0) };
  }
  // Kinds marked op_needed are ignored here, as are those that SENSOR_CONF does not list.
  const other = SENSOR_CONF.find(({ key, op_needed }) => key === kind && !op_needed);
  if (!other || !value) return {};
  return { [kind]: other.normalise ? normaliseVals(value, 0, other.normalise_range.max) : value };
}

const detection = (isDetected: boolean): Detection => (isDetected ? 'detected' : 'not_detected');

/** A tile for each reading, device by device. */
export const sensorTiles = (
  devices: ListedDevice[],
  available: Partial<Record<string, { sns?: Readings }>>,
): SensorTile[] =>
  devices.flatMap(({ qd_id, device_name, room_name }) =>
    SENSOR_CONF.flatMap((kind) => {
      const reading = available[qd_id]?.sns?.[kind.key];
      return reading ? { device: device_name, room: room_name, sns: kind, ...reading } : [];
    }),
  );

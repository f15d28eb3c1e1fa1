/** A kind of reading that devices report. */
export interface SensorKind {
  name: string;
  /** Its key in a device's `sns`, and the name of its picture in `assets/img/sensors/`. */
  key: string;
  units?: string;
  /** The screens read it by rules of their own. */
  op_needed: boolean;
  /** It is shown as a percentage of the range's `max`. */
  normalise: boolean;
  normalise_range: { min: number; max: number };
  /** False where no history is kept. */
  stats?: boolean;
}

const NONE = { min: -1, max: -1 };
const TEN_BITS = { min: 1, max: 1024 };

export const SENSOR_CONF: readonly SensorKind[] = [
  { name: 'Temperature', key: 'temp', op_needed: true, normalise: false, normalise_range: NONE, stats: true },
  { name: 'Humidity', key: 'hum', units: '%', op_needed: true, normalise: false, normalise_range: NONE },
  { name: 'Motion', key: 'mot', op_needed: true, normalise: false, normalise_range: NONE, stats: false },
  { name: 'Light', key: 'lux', op_needed: false, normalise: true, normalise_range: TEN_BITS, stats: true },
  { name: 'Gas', key: 'gas', op_needed: true, normalise: false, normalise_range: TEN_BITS, stats: true },
  { name: 'Dust', key: 'dust', op_needed: false, normalise: true, normalise_range: TEN_BITS, stats: false },
];

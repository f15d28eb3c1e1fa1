import type { DeviceData, SensorNotice } from './device';

/** What a kind of sensor says, in words. */
export interface SensorKindProfile {
  /** The key of its reading. */
  sensor: string;
  title: string;
  action_txt: string;
  /** For the state 1. */
  action: string;
  /** For the state 0. */
  action_inverse: string;
  /** The state that shows in green. */
  good: number;
}

const detects = (sensor: string, title: string, good: number): SensorKindProfile => ({
  sensor,
  title: `${title} `,
  action_txt: `${title} is `,
  action: 'detected',
  action_inverse: 'not detected',
  good,
});

export const SENSOR_KINDS: Readonly<Record<string, SensorKindProfile>> = {
  CONTACT_DETECTOR: {
    sensor: 'door',
    title: 'Door ',
    action_txt: 'Door is last ',
    action: 'closed',
    action_inverse: 'opened',
    good: 1,
  },
  SMOKE_DETECTOR: detects('smoke', 'Smoke', 0),
  MOVE_DETECTOR: detects('mot', 'Motion', 1),
  GAS_DETECTOR: detects('gas', 'Gas', 0),
};

/** What the backend heard last of one reading. */
export interface SensorLastReading {
  data?: { lastSeen: number | string; lastSeenValue?: unknown; batteryValue?: unknown };
}

const whole = (value: unknown): number | undefined => {
  const number = parseInt(String(value), 10);
  return isNaN(number) ? undefined : number;
};

/** What one sensor has said, through the backend and live. Before that nothing is taken for granted. */
export class SensorState {
  lastSeenValue?: number;
  lastSeen?: Date;
  /** In percent. */
  batteryValue?: number;
  // Of a gas sensor: its two alarms, the gas in percent of the explosive limit, and degrees Celsius.
  gas_state?: boolean;
  temp_state?: boolean;
  gas_value?: unknown;
  temp_value?: unknown;

  constructor(private readonly sensor: string) {}

  /** What the backend heard last. A live reading that came before the answer is newer. */
  take(reply: SensorLastReading | SensorLastReading[]) {
    const readings = [reply].flat().flatMap((reading) => reading?.data ?? []);
    if (!readings.length) return;
    const latest = readings.reduce((held, next) => (next.lastSeen > held.lastSeen ? next : held));
    this.batteryValue ??= whole(latest.batteryValue);
    if (this.lastSeenValue !== undefined) return;
    // A gas alarm isn't over because the temperature was read since.
    const isAlarm = this.sensor === 'gas' && readings.some((reading) => whole(reading.lastSeenValue) === 1);
    this.lastSeenValue = isAlarm ? 1 : whole(latest.lastSeenValue);
    this.lastSeen = new Date(latest.lastSeen);
  }

  hear(sns: NonNullable<DeviceData['sns']>) {
    const read = (key: string) => {
      const value = sns[key]?.[0]?.v;
      return whole(value) === undefined ? undefined : value;
    };
    const isAlarm = (key: string) => (read(key) === undefined ? undefined : Number(read(key)) !== 0);
    const state = whole(read(this.sensor));
    if (state === 0 || state === 1) {
      this.lastSeenValue = state;
      this.lastSeen = new Date();
    }
    this.batteryValue = whole(read('bat')) ?? this.batteryValue;
    this.gas_value = read('gas_v') ?? this.gas_value;
    this.temp_value = read('temp_v') ?? this.temp_value;
    this.gas_state = isAlarm('gas_s') ?? this.gas_state;
    this.temp_state = isAlarm('temp_s') ?? this.temp_state;
    const alarms = [this.gas_state, this.temp_state].filter((alarm) => alarm !== undefined);
    if (this.sensor === 'gas' && alarms.length) this.lastSeenValue = Number(alarms.includes(true));
  }
}

/** One choice of the user, and the entries that it stands for. */
export interface SensorNotification {
  /** Absent for the battery's. */
  text?: string;
  settings: SensorNotice[];
}

const GAS_EVENTS: Record<string, string> = {
  gas_s1: 'When Gas is detected',
  gas_s0: 'When Gas is Normal',
  temp_s1: 'When Temperature exceeded',
  temp_s0: 'When Temperature is normal',
};

/** The choices that a sensor offers, in their order. What is kept beyond them stays as it is. */
export function sensorNotifications(sensor: string, kept: SensorNotice[]): SensorNotification[] {
  const choice = (settings: SensorNotice[], text?: string) => (settings.length ? [{ text, settings }] : []);
  if (sensor === 'gas')
    return Object.entries(GAS_EVENTS).flatMap(([event, text]) =>
      choice(
        kept.filter(({ k, v }) => k + Number(v) === event),
        text,
      ),
    );
  const [battery, states] = [kept.filter(({ k }) => k === 'bat'), kept.filter(({ k }) => k !== 'bat')];
  const of = (state: number) => states.filter(({ v }) => Number(v) === state);
  const name = states.at(-1)?.k;
  return [
    ...(name === 'door' ? choice(of(0), 'When door is opened') : []),
    ...choice(of(1), `When ${name} is ${name === 'door' ? 'closed' : 'detected'}`),
    ...choice(battery),
  ];
}

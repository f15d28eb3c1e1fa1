import type { DeviceData, SensorNotice } from './device';

/** What a kind of sensor says. Its words are texts of the sensor's page, named after its reading. */
export interface SensorKindProfile {
  /** The key of its reading. */
  sensor: 'door' | 'smoke' | 'mot' | 'gas';
  title: string;
  /** For the state 1. */
  action: 'closed' | 'detected';
  /** For the state 0. */
  action_inverse: 'opened' | 'notDetected';
  /** The state that shows in green. */
  good: number;
}

const detects = (sensor: SensorKindProfile['sensor'], title: string, good: number): SensorKindProfile => ({
  sensor,
  title: `${title} `,
  action: 'detected',
  action_inverse: 'notDetected',
  good,
});

export const SENSOR_KINDS: Readonly<Record<string, SensorKindProfile>> = {
  CONTACT_DETECTOR: {
    sensor: 'door',
    title: 'Door ',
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

const isOn = ({ lastSeenValue }: { lastSeenValue?: unknown }) => whole(lastSeenValue) === 1;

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

  private hasSpoken = false;

  constructor(private readonly sensor: string) {}

  /** What the backend heard last. A live reading that came before the answer is newer. */
  take(reply: SensorLastReading | SensorLastReading[]) {
    const readings = [reply].flat().flatMap((reading) => reading?.data ?? []);
    if (!readings.length) return;
    const latest = readings.reduce((held, next) => (next.lastSeen > held.lastSeen ? next : held));
    this.batteryValue ??= whole(latest.batteryValue);
    // Both alarms were asked for. Of two that are silent each is known to be.
    if (this.sensor === 'gas' && readings.length > 1 && !readings.some(isOn)) {
      this.gas_state ??= false;
      this.temp_state ??= false;
    }
    // What it said while nobody heard it is newer still.
    const isMissed = !!this.lastSeen && new Date(latest.lastSeen) > this.lastSeen;
    if (this.hasSpoken && this.lastSeenValue !== undefined && !isMissed) return;
    // A gas alarm isn't over because the temperature was read since.
    const isAlarm = this.sensor === 'gas' && readings.some(isOn);
    this.lastSeenValue = isAlarm ? 1 : whole(latest.lastSeenValue);
    this.lastSeen = new Date(latest.lastSeen);
  }

  /** `isNow` is false for what the sensor said earlier, which messages of other things repeat. */
  hear(sns: NonNullable<DeviceData['sns']>, isNow = true) {
    const read = (key: string) => {
      const value = sns[key]?.[0]?.v;
      return whole(value) === undefined ? undefined : value;
    };
    const isAlarm = (key: string) => (read(key) === undefined ? undefined : Number(read(key)) !== 0);
    this.hasSpoken ||= isNow;
    const state = whole(read(this.sensor));
    if (state === 0 || state === 1) {
      this.lastSeenValue = state;
      if (isNow) this.lastSeen = new Date();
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
  /** The name of its text. */
  text: string;
  /** What the text names: the backend's own word for the state. */
  name?: string;
  settings: SensorNotice[];
}

/** In the order of the page. */
const GAS_EVENTS = ['gas_s1', 'gas_s0', 'temp_s1', 'temp_s0'];

/** The choices that a sensor offers, in their order. What is kept beyond them stays as it is. */
export function sensorNotifications(sensor: string, kept: SensorNotice[]): SensorNotification[] {
  const choice = (text: string, settings: SensorNotice[], name?: string) =>
    settings.length ? [{ text, name, settings }] : [];
  if (sensor === 'gas')
    return GAS_EVENTS.flatMap((event) =>
      choice(
        event,
        kept.filter(({ k, v }) => k + Number(v) === event),
      ),
    );
  const [battery, states] = [kept.filter(({ k }) => k === 'bat'), kept.filter(({ k }) => k !== 'bat')];
  const of = (state: number) => states.filter(({ v }) => Number(v) === state);
  const name = states.at(-1)?.k;
  return [
    ...(name === 'door' ? choice('whenOpened', of(0)) : []),
    ...choice(name === 'door' ? 'whenClosed' : 'whenDetected', of(1), name),
    ...choice('batteryLow', battery),
  ];
}

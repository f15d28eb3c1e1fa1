import { clockText } from './time';

/** The readings of one kind, each with its time. */
export interface SensorSeries {
  result?: { key?: string; values: unknown[]; timestamps: (number | string)[] };
}

export interface SensorRow {
  time: string;
  data: string;
  /** What it tells wants attention. */
  isAlert: boolean;
}

export interface SensorHistory {
  /** The newest first. */
  rows: SensorRow[];
  /** Absent where nothing but states was told. */
  chart?: { labels: string[]; values: number[] };
}

/** The words for the states 0 and 1, and the state that wants attention. */
const WORDS: Record<string, readonly [string, string, number]> = {
  door: ['Opened', 'Closed', 0],
  gas_s: ['Gas Not Detected', 'Gas Detected', 1],
  temp_s: ['Temp Normal', 'Temp Exceeded', 1],
};
const DETECTION = ['Not Detected', 'Detected', 1] as const;

/** Kinds whose 0 and 1 are amounts like any other. */
const AMOUNTS = ['temp', 'hum', 'lux', 'dust'];

export function sensorHistory(reply: SensorSeries | SensorSeries[], sensor: string): SensorHistory {
  const histories = [reply].flat().flatMap(({ result }) => {
    if (!result) return [];
    const { key = sensor, values, timestamps } = result;
    const readings = values
      .map((value, at) => ({ value: Number(value), at: new Date(timestamps[at]) }))
      .sort((one, other) => Number(one.at) - Number(other.at));
    return [historyOf(readings, sensor === 'gas' ? key : sensor)];
  });
  return {
    rows: histories.flatMap(({ rows }) => rows),
    chart: histories.find(({ chart }) => chart)?.chart,
  };
}

function historyOf(readings: { value: number; at: Date }[], kind: string): SensorHistory {
  const [off, on, alert] = WORDS[kind] ?? DETECTION;
  const isState = (value: number) => !AMOUNTS.includes(kind) && (value === 0 || value === 1);
  const known = kind === 'door' ? readings.filter(({ value }) => isState(value)) : readings;
  const labelled = known.map(({ value, at }) => ({
    value,
    time: clockText(at.getHours(), at.getMinutes(), true),
  }));
  const rows = labelled.map(({ value, time }) =>
    isState(value)
      ? { time, data: value ? on : off, isAlert: value === alert }
      : { time, data: String(value), isAlert: false },
  );
  const hasAmounts = known.some(({ value }) => !isState(value));
  return {
    rows: rows.reverse(),
    chart: hasAmounts
      ? { labels: labelled.map(({ time }) => time), values: labelled.map(({ value }) => value) }
      : undefined,
  };
}

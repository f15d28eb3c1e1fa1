import { withoutSecrets } from './secrets';

export interface LogEntry {
  n: number;
  /** What the app did: asked the backend, published to the broker, asked a device, called its phone. */
  kind: 'request' | 'publish' | 'lan' | 'native';
  method?: string;
  path?: string;
  topic?: string;
  /** The device of a "lan" entry, the phone of a "native" one. */
  device?: string;
  phone?: string;
  body?: unknown;
  /** Absent until answered; 0 for a connection that was cut. */
  status?: number;
}

/** Everything that happened, in order. */
export class Log {
  private entries: LogEntry[] = [];
  private last = 0;

  add(entry: Omit<LogEntry, 'n'>): LogEntry {
    const whole = { n: ++this.last, ...entry, body: withoutSecrets(entry.body, entry.path) };
    this.entries.push(whole);
    return whole;
  }

  since = (n: number) => this.entries.filter((entry) => entry.n > n);

  clear() {
    this.entries = [];
    this.last = 0;
  }
}

/** A text as the object that it spells, if it does. */
export function readable(text: string): unknown {
  if (!/^\s*[[{]/.test(text)) return text;
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}

export interface Fault {
  /** With or without `/api/v1/`; a query narrows it to requests that have it too; "*" at the end stands for anything. */
  path: string;
  status?: number;
  body?: unknown;
  /** In ms. */
  delay?: number;
  /** Cut the connection instead of answering. */
  drop?: boolean;
  /** How many requests it holds for; for all when absent. */
  times?: number;
}

/** What goes wrong on the way to the backend. */
export class Faults {
  private faults: Fault[] = [];

  /** Takes the place of an earlier fault on the same path; one that changes nothing just ends that. */
  set(fault: Fault) {
    const { path, status, body, delay, drop, times } = fault;
    this.faults = this.faults.filter((other) => other.path !== path);
    if (times !== 0 && (status || body !== undefined || delay || drop)) this.faults.unshift({ ...fault });
  }

  clear() {
    this.faults = [];
  }

  take(url: string): Fault | undefined {
    const fault = this.faults.find(({ path }) => covers(path, url));
    if (fault?.times !== undefined && --fault.times === 0)
      this.faults = this.faults.filter((other) => other !== fault);
    return fault;
  }
}

function covers(wanted: string, url: string): boolean {
  const [path, query] = parts(url);
  const [wantedPath, wantedQuery] = parts(wanted);
  const isSame = wantedPath.endsWith('*') ? path.startsWith(wantedPath.slice(0, -1)) : path === wantedPath;
  return isSame && [...wantedQuery].every(([key, value]) => query.get(key) === value);
}

function parts(url: string): [path: string, query: URLSearchParams] {
  const [path, query] = url.split('?');
  return [path.replace(/^\/?(api\/v1\/)?/, '').replace(/(.)\/$/, '$1'), new URLSearchParams(query)];
}

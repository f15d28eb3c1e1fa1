import type { Err, Ok, RequestOptions, Requests } from './requests';

/**
 * Backend calls as rows of a table: a verb, a path and what the call fixes itself. `callsOf` turns a table into
 * methods that take the values of the path (or the body), then `ok`, `err` and the caller's own options.
 */
export interface Get<Reply, Args extends unknown[]> {
  verb: 'get';
  path: (...args: Args) => string;
  fixed: RequestOptions & { needsId?: boolean };
  reply?: Reply;
}

export interface Send<Reply, Body> {
  verb: 'post' | 'put';
  path: string;
  fixed: RequestOptions;
  reply?: Reply;
  body?: Body;
}

export type CallTable = Record<string, Get<any, any> | Send<any, any>>; // eslint-disable-line @typescript-eslint/no-explicit-any

export type Calls<Table extends CallTable> = {
  [Name in keyof Table]: Table[Name] extends Get<infer Reply, infer Args>
    ? (...args: [...values: Args, ok: Ok<Reply>, err?: Err, options?: RequestOptions]) => void
    : Table[Name] extends Send<infer Reply, infer Body>
      ? (body: Body, ok?: Ok<Reply>, err?: Err, options?: RequestOptions) => void
      : never;
};

/** With `needsId`, a call without its first value answers `err` and sends nothing. */
export const get = <Reply = unknown, Args extends unknown[] = []>(
  path: (...args: Args) => string,
  fixed: Get<Reply, Args>['fixed'] = {},
): Get<Reply, Args> => ({ verb: 'get', path, fixed });

export const post = <Reply = unknown, Body = object>(
  path: string,
  fixed: RequestOptions = {},
): Send<Reply, Body> => ({
  verb: 'post',
  path,
  fixed,
});

export const put = <Reply = unknown, Body = object>(path: string): Send<Reply, Body> => ({
  verb: 'put',
  path,
  fixed: {},
});

/** A path whose values are percent-encoded; a list goes out joined by commas, an absent value as nothing. */
export function path(literals: TemplateStringsArray, ...values: unknown[]): string {
  const encode = (value: unknown) =>
    encodeURIComponent(Array.isArray(value) ? value.join(',') : String(value ?? ''));
  return literals.reduce((whole, literal, at) => whole + encode(values[at - 1]) + literal);
}

export function callsOf<Table extends CallTable>(requests: Requests, table: Table): Calls<Table> {
  const calls: Record<string, (...args: never[]) => void> = {};
  for (const [name, row] of Object.entries(table)) {
    calls[name] = row.verb === 'get' ? reader(requests, row) : sender(requests, row);
  }
  return calls as Calls<Table>;
}

function reader(requests: Requests, { path, fixed: { needsId, ...fixed } }: Get<unknown, unknown[]>) {
  return (...args: unknown[]) => {
    const end = args.findIndex((argument) => typeof argument === 'function');
    const [ok, err, options] = args.slice(end) as [Ok, Err?, RequestOptions?];
    if (needsId && !args[0]) return err?.(null as never);
    requests.getData(path(...args.slice(0, end)), ok, err, { ...options, ...fixed });
  };
}

function sender(requests: Requests, { verb, path, fixed }: Send<unknown, unknown>) {
  return (body: unknown, ok?: Ok, err?: Err, options?: RequestOptions) =>
    verb === 'put'
      ? void requests.putData(path, body, ok, err)
      : requests.postData(path, body, ok, err, { ...options, ...fixed });
}

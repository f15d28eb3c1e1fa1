import { NO_ANSWER } from './http.service';
import type { Err, Ok, RequestOptions, Requests } from './requests';

/**
 * Backend calls as rows of a table: a verb, a path and what the call fixes itself. `callsOf` turns a table into
 * methods that take the values of the path (or the body), then `ok`, `err` and the caller's own options.
 */
export interface Ask<Reply, Args extends unknown[]> {
  verb: 'get' | 'post';
  path: (...args: Args) => string;
  content?: (...args: Args) => unknown;
  fixed: RequestOptions & { needsId?: boolean };
  reply?: Reply;
}

export interface Send<Reply, Body> {
  verb: 'post' | 'put';
  path: string;
  fixed: RequestOptions;
  /** Holds unless the caller says otherwise. */
  usual?: RequestOptions;
  reply?: Reply;
  body?: Body;
}

export type CallTable = Record<string, Ask<any, any> | Send<any, any>>; // eslint-disable-line @typescript-eslint/no-explicit-any

export type Calls<Table extends CallTable> = {
  [Name in keyof Table]: Table[Name] extends Ask<infer Reply, infer Args>
    ? (...args: [...values: Args, ok: Ok<Reply>, err?: Err, options?: RequestOptions]) => void
    : Table[Name] extends Send<infer Reply, infer Body>
      ? (body: Body, ok?: Ok<Reply>, err?: Err, options?: RequestOptions) => void
      : never;
};

/** The same calls to be awaited: nothing when a call failed, which the user has been told. */
export type Asks<Table extends CallTable> = {
  [Name in keyof Table]: Table[Name] extends Ask<infer Reply, infer Args>
    ? (...values: Args) => Promise<Answer<Reply>>
    : Table[Name] extends Send<infer Reply, infer Body>
      ? (body: Body, options?: RequestOptions) => Promise<Answer<Reply>>
      : never;
};

/** A reply without content is `null`, so that only a failure is `undefined`. */
export type Answer<Reply> = Reply | null | undefined;

/**
 * What a call answers first; nothing when it failed, which the user has been told, by `tell` if the call itself is
 * silent. For reads that answer twice, from the phone and from the backend, there is `reading`.
 */
export const answerOf = <Reply>(call: (ok: Ok<Reply>, err: Err) => unknown, tell?: Err) =>
  new Promise<Answer<Reply>>((answer) =>
    call(
      (reply) => answer(reply ?? null),
      (failure) => {
        tell?.(failure);
        answer(undefined);
      },
    ),
  );

/** With `needsId`, a call without its first value answers `err` and sends nothing. */
export const get = <Reply = unknown, Args extends unknown[] = []>(
  path: (...args: Args) => string,
  fixed: Ask<Reply, Args>['fixed'] = {},
): Ask<Reply, Args> => ({ verb: 'get', path, fixed });

/** The same for a list. */
export const list = <Item, Args extends unknown[] = []>(
  path: (...args: Args) => string,
  fixed: Ask<Item[], Args>['fixed'] = {},
) => get<Item[], Args>(path, { ...fixed, isList: true });

/** For `fits`: an answer that has one of these fields is what was asked for. */
export const has =
  (...fields: string[]) =>
  (reply: unknown) =>
    fields.some((field) => (reply as Record<string, unknown> | null)?.[field] !== undefined);

/** A POST whose body, if any, is made from the call's values, as its path can be. */
export const ask = <Reply = unknown, Args extends unknown[] = []>(
  path: string | ((...args: Args) => string),
  content?: (...args: Args) => unknown,
): Ask<Reply, Args> => ({
  verb: 'post',
  path: typeof path === 'string' ? () => path : path,
  content,
  fixed: {},
});

export const post = <Reply = unknown, Body = object>(
  path: string,
  fixed: RequestOptions = {},
  usual: RequestOptions = {},
): Send<Reply, Body> => ({
  verb: 'post',
  path,
  fixed,
  usual,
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
    calls[name] =
      typeof row.path === 'string'
        ? sender(requests, row as Send<unknown, unknown>)
        : asker(requests, row as Ask<unknown, unknown[]>);
  }
  return calls as Calls<Table>;
}

export function asksOf<Table extends CallTable>(
  requests: Requests,
  table: Table,
  usual?: RequestOptions,
): Asks<Table> {
  const calls = callsOf(requests, table) as Record<string, (...args: unknown[]) => void>;
  const asks = Object.entries(table).map(([name, { path }]) => [
    name,
    typeof path === 'string'
      ? (body: unknown, options?: RequestOptions) =>
          answerOf((ok, err) => calls[name](body, ok, err, { ...usual, ...options }))
      : (...values: unknown[]) => answerOf((ok, err) => calls[name](...values, ok, err, usual)),
  ]);
  return Object.fromEntries(asks);
}

function asker(
  requests: Requests,
  { verb, path, content, fixed: { needsId, ...fixed } }: Ask<unknown, unknown[]>,
) {
  return (...args: unknown[]) => {
    const end = args.findIndex((argument) => typeof argument === 'function');
    const [ok, err, options] = args.slice(end) as [Ok, Err?, RequestOptions?];
    if (needsId && !args[0]) return err?.(NO_ANSWER);
    const values = args.slice(0, end);
    const rules = { ...options, ...fixed };
    if (verb === 'get') requests.getData(path(...values), ok, err, rules);
    else requests.postData(path(...values), content?.(...values), ok, err, rules);
  };
}

function sender(requests: Requests, { verb, path, fixed, usual }: Send<unknown, unknown>) {
  return (body: unknown, ok?: Ok, err?: Err, options?: RequestOptions) =>
    verb === 'put'
      ? void requests.putData(path, body, ok, err)
      : requests.postData(path, body, ok, err, { ...usual, ...options, ...fixed });
}

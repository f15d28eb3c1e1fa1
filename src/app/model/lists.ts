const isMissing = (value: unknown) => value === undefined || value === null;

/** Numbers by value, texts by character codes, what is missing first. */
function compare(one: unknown, other: unknown): number {
  if (isMissing(one) || isMissing(other)) return Number(isMissing(other)) - Number(isMissing(one));
  return (one as number) < (other as number) ? -1 : Number((one as number) > (other as number));
}

/** Sorts the list itself, upwards by `key`, and what is equal there by `tieKey`. */
export function sorter<T extends object>(list: T[], key: keyof T, tieKey?: keyof T | '' | null): T[] {
  return list.sort(
    (one, other) => compare(one[key], other[key]) || (tieKey ? compare(one[tieKey], other[tieKey]) : 0),
  );
}

/** A type without its read-only marks: what a copy may be changed in. */
export type Copy<T> = T extends (...args: never[]) => unknown
  ? T
  : T extends object
    ? { -readonly [Key in keyof T]: Copy<T[Key]> }
    : T;

/** A deep copy. What leads back to an object that is being copied keeps the object itself. */
export function cloneAnObject<T>(value: T, copying: unknown[] = []): Copy<T> {
  if (typeof value !== 'object' || value === null || copying.includes(value)) return value as Copy<T>;
  const within = [...copying, value];
  const copy = (part: unknown) => cloneAnObject(part, within);
  if (Array.isArray(value)) return value.map(copy) as Copy<T>;
  return Object.fromEntries(Object.entries(value).map(([key, part]) => [key, copy(part)])) as Copy<T>;
}

export const objectToArray = <T>(map: Readonly<Record<string, T>>): T[] => Object.values(map);

export const arrayToCommaSeparatedString = (list: readonly unknown[] | undefined) => (list ?? []).join(',');

/** Weekday numbers, 0 for Sunday, of the flags that are set. */
export const getDaysArray = (flags: readonly unknown[]): number[] =>
  flags.flatMap((flag, day) => (flag ? [day] : []));

/** The flags of weekday numbers. */
export const dayFlags = (days: readonly number[] = []) =>
  Array.from({ length: 7 }, (_, day) => days.includes(day));

export const isEmpty = (value: unknown) =>
  !value || value === 'undefined' || value === 'null' || (Array.isArray(value) && !value.length);

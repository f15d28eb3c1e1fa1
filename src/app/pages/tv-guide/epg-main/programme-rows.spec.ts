/*
 * Checks how `ProgrammeRows` brings in rows, recovers from a failure and drops programmes that are
 * over. Each test passes its own `fill` in place of the backend, and waits for the reads that the
 * constructor starts without awaiting them.
 */
import type { ProgrammeSlot } from '../../../model/programmes';
import { ProgrammeRows } from './programme-rows';
import type { ProgrammeRow } from './programme-rows';

const types = ['a', 'b', 'c', 'd', 'e'].map((key) => ({ key, value: key }));

it.each([
  ['fetches some rows at once and one more at the end', '', ['a', 'b'], ['a', 'b', 'c']],
  ['lets an empty row give way to the next', 'b', ['a', 'b', 'c'], ['a', 'b', 'c', 'd']],
])('%s', async (_, empty, atOnce, afterScrolling) => {
  // In the second case `a` and `b` start at once, `b` comes back empty and so pulls in `c`; `more`
  // then adds `d`.
  const rows = new ProgrammeRows(types, 2, async (row) => {
    if (row.key !== empty) row.slots = [{} as ProgrammeSlot];
    return true;
  });
  const shown = () => rows.value.map(({ key }) => key);
  await vi.waitFor(() => expect(shown()).toEqual(atOnce));
  await rows.more();
  expect(shown()).toEqual(afterScrolling);
});

it('asks for no further row after a failure, and for the same one again', async () => {
  // The first call answers false and later ones true, so only a second read of the row can
  // succeed.
  const fill = vi.fn(async () => fill.mock.calls.length > 1);
  const rows = new ProgrammeRows(types.slice(0, 1), 1, fill);
  await vi.waitFor(() => expect(rows.state).toBe('failed'));
  expect(fill).toHaveBeenCalledTimes(1);
  rows.load();
  await vi.waitFor(() => expect(rows.state).toBe('there'));
});

it('leaves out what is over at once, and reads only the row that had it', async () => {
  // Slots are empty only on a row's first read, so a second read answers false and leaves them
  // alone.
  const fill = vi.fn(async (row: ProgrammeRow) => {
    const isFirst = row.state === 'waiting' && !row.slots.length;
    if (isFirst) row.slots = [{ endtime: row.key === 'a' ? 1 : 3 }, { endtime: 3 }] as ProgrammeSlot[];
    return isFirst;
  });
  const rows = new ProgrammeRows(types, 2, fill);
  await vi.waitFor(() => expect(rows.value.map(({ state }) => state)).toEqual(['there', 'there']));
  const quietly = { silent: true };
  rows.renew(({ endtime }) => endtime < 2, quietly);
  // Looked at before the new read can finish: `a` has lost the slot ending at 1, `b` keeps both.
  expect(rows.value.map(({ slots }) => slots.length)).toEqual([1, 2]);
  // The first two calls came from the constructor, so what remains must be the one for `a`, with
  // the options passed through.
  expect(fill.mock.calls.slice(2)).toEqual([[rows.value[0], false, quietly]]);
});

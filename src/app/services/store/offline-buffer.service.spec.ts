/*
 * Runs OfflineBuffer against an in-memory table whose answers arrive a millisecond late, so that
 * overlapping calls would mix if the buffer didn't queue them. The tests check single delivery in
 * order, survival of a failed send, and the upper limit. They judge the result by what the send
 * callback received and by what the stored row still holds.
 */
import { TestBed } from '@angular/core/testing';
import type { DeviceAction } from '../../model/device';
import type { SqlRow } from '../../native/sqlite';
import { OfflineBuffer } from './offline-buffer.service';
import { SqlService } from './sql.service';

/** One table with one row, as slow as a database. */
class OneRow {
  row?: SqlRow;
  hasTable = false;
  /**
   * The argument is evaluated at the call, so a change to the row takes effect at once and only
   * the answer is late.
   */
  private readonly later = <T>(value: T) => new Promise<T>((done) => setTimeout(done, 1, value));

  openDb = () => this.later(undefined);
  createATable = () => this.later((this.hasTable = true));
  checkTableExistence = () => this.later(Number(this.hasTable));
  getATuple = () => this.later(this.row ? [{ ...this.row }] : []);
  insertData = (_: string, [id, buf_str]: string[]) => this.later((this.row = { id, buf_str }));
  updateData = (_: string, __: string, [id, buf_str]: string[]) => this.later((this.row = { id, buf_str }));
}

describe('OfflineBuffer', () => {
  let buffer: OfflineBuffer;
  let table: OneRow;
  const action = (key: number) => ({ key }) as DeviceAction;
  const kept = () => JSON.parse(String(table.row?.['buf_str'] ?? '[]')).map(({ key }: DeviceAction) => key);

  beforeEach(() => {
    table = new OneRow();
    TestBed.configureTestingModule({ providers: [{ provide: SqlService, useValue: table }] });
    buffer = TestBed.inject(OfflineBuffer);
  });

  it('delivers every action once, however appends and flushes overlap', async () => {
    const delivered: number[][] = [];
    const send = async (actions: DeviceAction[]) => void delivered.push(actions.map(({ key }) => key));
    // Its turn comes before any add, so it finds no table and sends nothing.
    void buffer.flush(send);
    void buffer.add(action(1));
    void buffer.add(action(2));
    // Sends 1 and 2 together. The add of 3 then clears the pending flush, so the next one gets a
    // turn of its own and sends 3; the last finds an empty list and doesn't call send.
    void buffer.flush(send);
    void buffer.add(action(3));
    await buffer.flush(send);
    await buffer.flush(send);
    expect([delivered, kept()]).toEqual([[[1, 2], [3]], []]);
  });

  it('keeps the actions when the backend does not take them', async () => {
    vi.spyOn(console, 'warn').mockReturnValue();
    await buffer.add(action(1));
    // Resolves despite the rejection, which the buffer catches in its queue; the write of the
    // empty list is skipped.
    await buffer.flush(() => Promise.reject(new Error('offline')));
    await buffer.add(action(2));
    expect(kept()).toEqual([1, 2]);
  });

  it('is full with 121 actions', async () => {
    for (let key = 1; key <= 123; key++) void buffer.add(action(key));
    // Waits for all the adds, as its turn comes after theirs, and fails so that the row stays
    // filled. Actions 122 and 123 were dropped.
    await buffer.flush(() => Promise.reject(new Error('offline')));
    expect([kept().length, kept().at(-1)]).toEqual([121, 121]);
  });
});

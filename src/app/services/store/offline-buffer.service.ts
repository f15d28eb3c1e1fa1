import { Injectable, inject } from '@angular/core';
import type { DeviceAction } from '../../model/device';
import { SqlService } from './sql.service';

const TABLE = 'QEVO_BUFFER';
const ROW = 'qevo_buffer';
const FULL = 121;

/** The commands that went past the backend, kept until it has been told of them. One change at a time. */
@Injectable({ providedIn: 'root' })
export class OfflineBuffer {
  private readonly sql = inject(SqlService);
  private last: Promise<void> = Promise.resolve();
  private flushing?: Promise<void>;

  /** A full buffer drops the action. */
  add(action: DeviceAction): Promise<void> {
    this.flushing = undefined;
    return this.inTurn(async () => {
      await this.sql.createATable(`CREATE TABLE IF NOT EXISTS ${TABLE} (id TEXT,buf_str TEXT)`);
      const actions = await this.read();
      if (!actions) await this.sql.insertData(`${TABLE} VALUES (?,?)`, [ROW, JSON.stringify([action])]);
      else if (actions.length < FULL) await this.write([...actions, action]);
    });
  }

  /**
   * Hands the buffered actions to `send` and drops them when it succeeds; a failure keeps them. Whoever asks again
   * before that, with no new action in between, joins.
   */
  flush(send: (actions: DeviceAction[]) => Promise<unknown>): Promise<void> {
    if (this.flushing) return this.flushing;
    const flushing = this.inTurn(async () => {
      if (!(await this.sql.checkTableExistence(TABLE))) return;
      const actions = await this.read();
      if (!actions?.length) return;
      await send(actions);
      await this.write([]);
    }).finally(() => {
      if (this.flushing === flushing) this.flushing = undefined;
    });
    return (this.flushing = flushing);
  }

  private inTurn(task: () => Promise<void>): Promise<void> {
    this.last = this.last
      .then(() => this.sql.openDb('qevo_ac.db'))
      .then(task)
      .catch((error) => console.warn('The offline buffer was not changed', error));
    return this.last;
  }

  private async read(): Promise<DeviceAction[] | undefined> {
    const [row] = await this.sql.getATuple(TABLE, ' WHERE id = ?', [ROW]);
    return row && JSON.parse(String(row['buf_str']));
  }

  private write(actions: DeviceAction[]) {
    return this.sql.updateData(TABLE, 'id = ?, buf_str = ?', [ROW, JSON.stringify(actions)]);
  }
}

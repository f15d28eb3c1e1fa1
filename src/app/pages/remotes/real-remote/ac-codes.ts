import { Injectable, inject } from '@angular/core';
import { wantedRows } from '../../../model/ac-remote';
import type { AcKeyName, AcNext, AcRecord, AcWanted } from '../../../model/ac-remote';
import type { AcKey, AcState, Codeset } from '../../../model/codeset';
import { SqlService } from '../../../services/store/sql.service';
import type { CodesetKey } from '../../../services/store/sql.service';

const TABLE = 'AC_REMOTE';

/** The codes of air conditioners that have one for each state, kept on the phone. */
@Injectable({ providedIn: 'root' })
export class AcCodes {
  private readonly sql = inject(SqlService);

  /** Stores a codeset's keys unless they are there; counts them in `progress[0]`. */
  async store(codeset: string, { keys }: Codeset, progress: number[], isNewer: boolean): Promise<void> {
    await this.sql.openDb('qevo_ac.db');
    await this.sql.moveRemoteToDb();
    await this.sql.insertDataInTable([{ keys: keys as unknown as CodesetKey[] }], codeset, progress, isNewer);
  }

  async getAcModes(codeset: string): Promise<string[]> {
    const rows = await this.sql.getModes(TABLE, " WHERE codeset = ? AND func LIKE 'MODE%'", [codeset]);
    return rows.map(({ func }) => String(func).slice('MODE '.length));
  }

  /** The first rows that are as wanted. */
  async find(codeset: string, wanted: AcWanted, limit = 1): Promise<AcRecord[]> {
    const columns = Object.keys(wanted);
    const clause = ['codeset', ...columns].map((column) => `${column} = ?`).join(' AND ');
    const values = [codeset, ...Object.values(wanted)];
    return (await this.sql.getATuple(
      TABLE,
      ` WHERE ${clause} ORDER BY rowid LIMIT ${limit}`,
      values,
    )) as unknown as AcRecord[];
  }

  /** The state in which a unit is taken to be that was never told anything. */
  async getDefaultCodes(codeset: string): Promise<AcState | undefined> {
    return (await this.find(codeset, { func: 'TEMP UP', power_set: 'ON' }))[0];
  }

  /** The code under each key. A look-up that fails leaves its key out. */
  async next(codeset: string, state: AcState, modes: string[]): Promise<AcNext> {
    const found = await Promise.all(
      Object.entries(wantedRows(state, modes)).map(async ([name, choices]) => {
        for (const wanted of choices) {
          const [row] = await this.find(codeset, wanted);
          if (row) return [name, row] as const;
        }
        return undefined;
      }),
    );
    return Object.fromEntries(found.filter((entry) => entry !== undefined)) as Partial<
      Record<AcKeyName, AcRecord>
    >;
  }

  /** What schedules offer: the code that switches off (or nothing in its place), and up to three that switch on. */
  async getPowerCodes(codeset: string): Promise<(AcKey | undefined)[]> {
    const [[off], on] = await Promise.all([
      this.find(codeset, { func: 'POWER OFF' }),
      this.find(codeset, { func: 'POWER ON' }, 3),
    ]);
    return [off, ...on] as (AcKey | undefined)[];
  }
}

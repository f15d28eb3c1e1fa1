import { Injectable } from '@angular/core';
import { sqlite } from '../../native/sqlite';
import type { SqlRow, SqlValue } from '../../native/sqlite';

/** One key of an air conditioner's codeset. */
export type CodesetKey = Record<(typeof CODESET_COLUMNS)[number], SqlValue>;

const CODESET_COLUMNS = [
  'code',
  'fan_set',
  'first_seq_len',
  'func',
  'mode_set',
  'power_set',
  'sec_seq_len',
  'swing_set',
  'temp_set',
] as const;

/** The app's SQL database. Values are always bound; table names and clauses are fixed texts of the callers. */
@Injectable({ providedIn: 'root' })
export class SqlService {
  private name = '';

  /** All later statements run on this database. */
  async openDb(name: string): Promise<void> {
    try {
      await sqlite.open({ name });
    } catch (error) {
      console.warn('No SQL database', error);
      throw new Error('Could not create database');
    }
    this.name = name;
  }

  createATable = (statement: string) => this.run(statement);

  getATuple = (table: string, clause: string, values: SqlValue[] = []) =>
    this.run(`SELECT * FROM ${table}${clause}`, values);

  /** The distinct modes (`func`) of a codeset. */
  getModes = (table: string, clause: string, values: SqlValue[] = []) =>
    this.run(`SELECT DISTINCT func FROM ${table}${clause}`, values);

  /** `target` names the table, its columns where needed, and the placeholders of the values. */
  insertData = (target: string, values: SqlValue[]) => this.run(`INSERT OR REPLACE INTO ${target}`, values);

  updateData = (table: string, set: string, values: SqlValue[]) =>
    this.run(`UPDATE ${table} SET ${set}`, values);

  async checkTableExistence(table: string): Promise<0 | 1> {
    const found = await this.run("SELECT name FROM sqlite_master WHERE type = 'table' AND name = ?", [table]);
    return found.length ? 1 : 0;
  }

  moveRemoteToDb = () =>
    this.run(
      'CREATE TABLE IF NOT EXISTS AC_REMOTE (codeset TEXT,code TEXT,fan_set TEXT,first_seq_len INTEGER,' +
        'func TEXT,mode_set TEXT,power_set TEXT,sec_seq_len INTEGER,swing_set TEXT,temp_set TEXT)',
    );

  /** Stores an air conditioner's codeset unless it is there whole; counts each row written in `progress[0]`. */
  async insertDataInTable(
    reply: { keys: CodesetKey[] }[],
    codeset: string,
    progress: number[],
    force = false,
  ) {
    const keys = reply[0].keys;
    const stored = await this.getATuple('AC_REMOTE', ' WHERE codeset = ?', [codeset]);
    if (stored.length >= keys.length && stored.length > 0 && !force) return reply;
    if (stored.length) await this.run('DELETE FROM AC_REMOTE WHERE codeset = ?', [codeset]);
    return Promise.all(
      keys.map(async (key) => {
        const values = [codeset, ...CODESET_COLUMNS.map((column) => key[column] ?? null)];
        const written = await this.insertData(
          `AC_REMOTE VALUES (${values.map(() => '?').join(',')})`,
          values,
        );
        progress[0]++;
        return written;
      }),
    );
  }

  private async run(sql: string, values: SqlValue[] = []): Promise<SqlRow[]> {
    return (await sqlite.run({ name: this.name, sql, values })).rows;
  }
}

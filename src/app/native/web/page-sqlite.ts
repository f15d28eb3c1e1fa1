import initSqlJs from 'sql.js';
import type { Database } from 'sql.js';
import { fromBase64, toBase64 } from '../../model/base64';
import { openKeyValueStorage } from '../key-value';
import type { SqlRow, SqlValue, Sqlite } from '../sqlite';

/** SQLite in the page: each database is read from the app's storage once and written back after its changes. */
export class PageSqlite implements Sqlite {
  private readonly engine = initSqlJs({ locateFile: (file) => `assets/sql/${file}` });
  private readonly files = openKeyValueStorage('sqlite');
  private readonly databases = new Map<string, Promise<Database>>();
  private readonly writings = new Map<string, Promise<void>>();

  async open({ name }: { name: string }) {
    await this.database(name);
  }

  async run({ name, sql, values }: { name: string; sql: string; values: SqlValue[] }) {
    const database = await this.database(name);
    const statement = database.prepare(sql, values);
    const rows: SqlRow[] = [];
    try {
      while (statement.step()) rows.push(statement.getAsObject() as SqlRow);
    } finally {
      statement.free();
    }
    if (!/^\s*select/i.test(sql)) await this.writeBack(name, database);
    return { rows };
  }

  /** Thousands of rows may be stored at once: all that has changed by then is written together. */
  private writeBack(name: string, database: Database): Promise<void> {
    let written = this.writings.get(name);
    if (!written) {
      written = new Promise((soon) => setTimeout(soon)).then(async () => {
        this.writings.delete(name);
        await (await this.files).set(name, toBase64(database.export()));
      });
      this.writings.set(name, written);
    }
    return written;
  }

  private database(name: string): Promise<Database> {
    let opened = this.databases.get(name);
    if (!opened) {
      opened = this.read(name);
      this.databases.set(name, opened);
      opened.catch(() => this.databases.delete(name));
    }
    return opened;
  }

  private async read(name: string) {
    const [{ Database }, file] = await Promise.all([this.engine, (await this.files).get(name)]);
    return new Database(file ? fromBase64(file) : undefined);
  }
}

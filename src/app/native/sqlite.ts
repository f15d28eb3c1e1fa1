import { facility } from './phone';

export type SqlValue = string | number | null;
export type SqlRow = Record<string, SqlValue>;

/** The phone's SQLite. Its web half is SQLite in the page, since browsers have no SQL database any more. */
export interface Sqlite {
  open(database: { name: string }): Promise<void>;
  run(statement: { name: string; sql: string; values: SqlValue[] }): Promise<{ rows: SqlRow[] }>;
}

export const sqlite: Sqlite = facility<Sqlite>('Sqlite', () =>
  import('./web/page-sqlite').then(({ PageSqlite }) => new PageSqlite()),
);

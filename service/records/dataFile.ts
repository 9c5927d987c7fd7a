import Database from 'libsql';
import { closeSync, existsSync, mkdirSync, openSync, rmSync } from 'node:fs';
import { dirname } from 'node:path';

export interface Row {
  id: string;
}

/** By kind and id, the records that were put; null for each that was removed. */
export type Changes = Map<string, Map<string, Row | null>>;

interface DataFile {
  /** The records of each kind that the file knows, in the order in which they were first put. */
  read: () => Partial<Record<string, Row[]>>;
  /** Writes all changes, or none when it fails. */
  write: (changes: Changes) => void;
  close: () => void;
}

interface Versioned {
  user_version: number;
}

/** To be raised when records change so much that those of an older file are of no use. */
const VERSION = 1;

/** What SQLite keeps beside the file while it is open. */
const COMPANIONS = ['', '-wal', '-shm'];

/** Keeps records in an SQLite file: one table a kind, in it one row a record, written as JSON. */
export function openDataFile(file: string, { fresh = false } = {}): DataFile {
  mkdirSync(dirname(file), { recursive: true });
  const lock = lockFor(file);
  if (fresh) for (const end of COMPANIONS) rmSync(file + end, { force: true });
  const database = connect(file);

  return {
    read() {
      try {
        const kinds = database.prepare('SELECT kind FROM kinds').pluck().all();
        return Object.fromEntries(
          (kinds as string[]).map((kind) => {
            const records = database.prepare(`SELECT record FROM "${kind}" ORDER BY rowid`).pluck().all();
            return [kind, (records as string[]).map((record) => JSON.parse(record))];
          }),
        );
      } catch (cause) {
        throw unreadable(file, cause);
      }
    },
    write(changes) {
      database.exec('BEGIN IMMEDIATE');
      try {
        for (const [kind, records] of changes) writeKind(database, kind, records);
        database.exec('COMMIT');
      } catch (error) {
        // A full disk has ended the transaction already.
        if (database.inTransaction) database.exec('ROLLBACK');
        throw error;
      }
    },
    close() {
      database.pragma('wal_checkpoint(TRUNCATE)');
      database.close();
      lock.close();
    },
  };
}

function writeKind(database: Database.Database, kind: string, records: Map<string, Row | null>): void {
  database.exec(`CREATE TABLE IF NOT EXISTS "${kind}" (id TEXT PRIMARY KEY, record TEXT NOT NULL)`);
  database.prepare('INSERT INTO kinds SELECT ?1 WHERE ?1 NOT IN kinds').run(kind);
  const put = database.prepare(
    `INSERT INTO "${kind}" VALUES (?, ?) ON CONFLICT (id) DO UPDATE SET record = excluded.record`,
  );
  const remove = database.prepare(`DELETE FROM "${kind}" WHERE id = ?`);
  for (const [id, record] of records) {
    if (record) put.run(id, JSON.stringify(record));
    else remove.run(id);
  }
}

/**
 * Refuses a file that another service works with: each would overwrite what the other one noted. The lock ends with
 * the service, however that ends, and other tools may still look into the file.
 */
function lockFor(file: string): Database.Database {
  const lock = new Database(`${file}-lock`);
  try {
    lock.exec('BEGIN EXCLUSIVE');
    return lock;
  } catch (cause) {
    lock.close();
    throw new Error(`${file} is in use. Is the pharmacy already open?`, { cause });
  }
}

function connect(file: string): Database.Database {
  // Passwords and keys lie in it: nobody else on this machine may read it.
  if (!existsSync(file)) closeSync(openSync(file, 'a', 0o600));
  const database = new Database(file);
  try {
    database.pragma('journal_mode = WAL');
    // A bill that was answered is there after a power cut too.
    database.pragma('synchronous = FULL');
    const { user_version: version } = database.prepare('PRAGMA user_version').get() as Versioned;
    // A file without a version is empty.
    if (version === 0) database.pragma(`user_version = ${VERSION}`);
    else if (version !== VERSION) throw new Error('it comes from another version');
    // The file lists its own tables: so one that is lost can be told from one that it never had.
    database.exec(
      `CREATE TABLE IF NOT EXISTS kinds AS
       SELECT name AS kind FROM sqlite_master WHERE type = 'table' AND name <> 'kinds'`,
    );
    return database;
  } catch (cause) {
    database.close();
    throw unreadable(file, cause);
  }
}

/** A fresh start would delete what can perhaps still be saved from the file. */
function unreadable(file: string, cause: unknown): Error {
  const { message } = cause as Error;
  return new Error(`${file} can't be read: ${message}. Move it away to begin with a new pharmacy.`, {
    cause,
  });
}

import { existsSync } from 'node:fs';
import { appendFile, mkdir, readFile, rename, writeFile } from 'node:fs/promises';
import { dirname } from 'node:path';
import { setImmediate as nextRequest } from 'node:timers/promises';

import { createRecords } from './records';
import type { Rows, State } from './state';

interface Store {
  state: State;
  /** Resolves when all that the state holds now is in the file. */
  save: () => Promise<void>;
}

interface StoreOptions {
  /** Without it, the records live as long as the service. */
  file?: string;
  /** Begins anew, whatever the file holds. */
  fresh?: boolean;
}

type Kind = keyof Rows;
type Row = { id: string };

/**
 * One line of the file: of each kind the records that were put, or null for those removed. The first line
 * holds the whole pharmacy, each later one what changed since; so a sale costs the same on any day.
 */
type Changes = Partial<Record<Kind, Map<string, Row | null>>>;

/** Goes on from what the file holds, unless it is missing or a fresh start is wanted. */
export async function openStore(beginning: Rows, { file, fresh }: StoreOptions = {}): Promise<Store> {
  // Kinds of records that came after the file was written are taken from the beginning.
  const rows = { ...beginning, ...(file && !fresh && existsSync(file) ? await readRows(file) : {}) };
  const kinds = Object.keys(rows) as Kind[];
  let changes: Changes = {};

  const note = (kind: Kind) => (id: string, row: Row | null) => (changes[kind] ??= new Map()).set(id, row);
  const recordsOf = (kind: Kind) => createRecords<Row>(rows[kind], note(kind));
  const state = Object.fromEntries(kinds.map((kind) => [kind, recordsOf(kind)])) as unknown as State;
  if (!file) return { state, save: async () => undefined };

  let writing = Promise.resolve();
  let waiting: Promise<void> | undefined;
  let isFileWhole = false;

  // However many ask while the file is being written, one more write is enough for all of them.
  function save(): Promise<void> {
    waiting ??= writing
      .catch(() => undefined)
      // A request's changes are never torn apart: those of the requests now under way are complete by then.
      .then(() => nextRequest())
      .then(() => {
        waiting = undefined;
        writing = write(file as string);
        return writing;
      });
    return waiting;
  }

  async function write(path: string): Promise<void> {
    const wasWhole = isFileWhole;
    if (wasWhole && Object.keys(changes).length === 0) return;
    const line = lineOf(wasWhole ? changes : everything());
    changes = {};
    // Until the write has succeeded the file may end in half a line; the next write then begins it anew.
    isFileWhole = false;
    await (wasWhole ? appendFile(path, line) : replaceFile(path, line));
    isFileWhole = true;
  }

  function everything(): Changes {
    const rowsById = (kind: Kind) => new Map(state[kind].all().map((row: Row) => [row.id, row]));
    return Object.fromEntries(kinds.map((kind) => [kind, rowsById(kind)]));
  }

  await save();
  return { state, save };
}

function lineOf(changes: Changes): string {
  const entries = Object.entries(changes).map(([kind, rows]) => [kind, [...rows]]);
  return `${JSON.stringify(Object.fromEntries(entries))}\n`;
}

async function readRows(file: string): Promise<Partial<Rows>> {
  const kinds: Record<string, Map<string, unknown>> = {};
  // A crash can cut the last line short. Nobody was told that what it says is saved.
  const lines = (await readFile(file, 'utf8')).split('\n').slice(0, -1);
  try {
    if (lines.length === 0) throw new Error('The file holds no pharmacy.');
    for (const line of lines) {
      for (const [kind, entries] of Object.entries<[string, unknown][]>(JSON.parse(line))) {
        const rows = (kinds[kind] ??= new Map());
        for (const [id, row] of entries) {
          if (row) rows.set(id, row);
          else rows.delete(id);
        }
      }
    }
  } catch (cause) {
    throw new Error(`${file} can't be read. Start with --fresh to begin with a new pharmacy.`, { cause });
  }
  return Object.fromEntries(Object.entries(kinds).map(([kind, rows]) => [kind, [...rows.values()]]));
}

/** The old file stays whole until the new one is complete. */
async function replaceFile(file: string, text: string): Promise<void> {
  await mkdir(dirname(file), { recursive: true });
  await writeFile(`${file}.new`, text, { mode: 0o600 });
  await rename(`${file}.new`, file);
}

import { existsSync } from 'node:fs';

import { createJournal, readJournal } from './journal';
import type { Records } from './records';
import { createState, type Rows, type State } from './state';

export interface Store {
  state: State;
  /** Does all that `run` does or, when it throws, nothing of it. Only for what `run` does without waiting. */
  attempt: <Result>(run: () => Result) => Result;
  /** Resolves when all that the state holds now is in the file. */
  save: () => Promise<void>;
}

interface StoreOptions {
  /** Without it, the records live as long as the service. */
  file?: string;
  /** Begins anew, whatever the file holds. */
  fresh?: boolean;
}

type Row = { id: string };

/** The records of each kind that were put, and null for each that was removed. */
type Changes = Record<string, [id: string, row: Row | null][]>;

/** Goes on from what the file holds, unless it is missing or a fresh start is wanted. */
export async function openStore(begin: () => Promise<Rows>, options: StoreOptions = {}): Promise<Store> {
  const { file, fresh } = options;
  const state = createState();
  const kinds = Object.entries(state) as unknown as [kind: keyof Rows, records: Records<Row>][];
  const kept = file && !fresh && existsSync(file) ? await readRows(file) : {};
  // Kinds of records that came after the file was written are taken from a new pharmacy.
  const beginning = kinds.every(([kind]) => kept[kind]) ? undefined : await begin();
  for (const [kind, records] of kinds) records.load(kept[kind] ?? beginning?.[kind] ?? []);

  const changed = new Map(kinds.map(([kind]) => [kind, new Map<string, Row | null>()]));
  let undo: (() => void)[] = [];
  for (const [kind, records] of kinds) {
    records.watch((id, row, earlier) => {
      changed.get(kind)?.set(id, row);
      undo.push(() => (earlier ? records.put(earlier) : records.remove(id)));
    });
  }

  function attempt<Result>(run: () => Result): Result {
    undo = [];
    try {
      return run();
    } catch (error) {
      for (const step of [...undo].reverse()) step();
      throw error;
    }
  }

  if (!file) return { state, attempt, save: async () => undefined };

  const save = createJournal(file, {
    everything: () => Object.fromEntries(kinds.map(([kind, records]) => [kind, records.all().map(withId)])),
    changes() {
      const entries = [...changed].filter(([, ofKind]) => ofKind.size > 0);
      const changes = entries.map(([kind, ofKind]) => [kind, [...ofKind]]);
      for (const [, ofKind] of entries) ofKind.clear();
      return changes.length > 0 ? Object.fromEntries(changes) : null;
    },
  });
  await save();
  return { state, attempt, save };
}

function withId(row: Row): [string, Row] {
  return [row.id, row];
}

async function readRows(file: string): Promise<Record<string, Row[]>> {
  const journal = (await readJournal(file).catch((cause) => {
    throw new Error(`${file} can't be read. Start with --fresh to begin with a new pharmacy.`, { cause });
  })) as Changes[];
  const kinds = new Map<string, Map<string, Row>>();
  for (const [kind, rows] of journal.flatMap((changes) => Object.entries(changes))) {
    const ofKind = kinds.get(kind) ?? new Map<string, Row>();
    kinds.set(kind, ofKind);
    for (const [id, row] of rows) {
      if (row) ofKind.set(id, row);
      else ofKind.delete(id);
    }
  }
  return Object.fromEntries([...kinds].map(([kind, rows]) => [kind, [...rows.values()]]));
}

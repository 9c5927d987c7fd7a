import { setImmediate as nextRequest } from 'node:timers/promises';

import { openDataFile, type Changes, type Row } from './dataFile';
import type { Records } from './records';
import { createState, type Rows, type State } from './state';

export interface Store {
  state: State;
  /** Does all that `run` does or, when it throws, nothing of it. Only for what `run` does without waiting. */
  attempt: <Result>(run: () => Result) => Result;
  /** Does what can't be undone, such as telling others, once all changes up to now are saved; or else never. */
  afterwards: (act: () => void) => void;
  /** What `sumUp` makes of the records; worked out anew, under the same name, only when any record has changed. */
  untilChanged: <Sum>(name: string, sumUp: () => Sum) => Sum;
  /** Resolves when all that the state holds now is in the file. When that fails, the state goes back to the file's. */
  save: () => Promise<void>;
}

type Step = () => void;

interface StoreOptions {
  /** Without it, the records live as long as the service. */
  file?: string;
  /** Begins anew, whatever the file holds. */
  fresh?: boolean;
}

/**
 * Opens the service's records from their file. Without one, or when a fresh start is wanted, they begin as
 * `begin` makes them.
 */
export async function openStore(
  begin: () => Promise<Rows>,
  { file, fresh }: StoreOptions = {},
): Promise<Store & { close: () => void }> {
  const state = createState();
  const kinds = Object.entries(state) as unknown as [kind: keyof Rows, records: Records<Row>][];
  /** What isn't in the file yet; how each step of it is taken back, the latest last; and what is done once it is. */
  const changed: Changes = new Map();
  const undo: Step[] = [];
  const due: Step[] = [];
  const sums = new Map<string, unknown>();
  for (const [kind, records] of kinds) {
    records.watch((id, row, earlier) => {
      if (file) changed.set(kind, (changed.get(kind) ?? new Map()).set(id, row));
      undo.push(() => (earlier ? records.put(earlier) : records.remove(id)));
      sums.clear();
    });
  }

  function takeBack({ undone, done }: { undone: number; done: number }): void {
    for (const step of undo.splice(undone).reverse()) step();
    // The steps back have been noted too.
    undo.length = undone;
    due.length = done;
  }

  function attempt<Result>(run: () => Result): Result {
    const before = { undone: undo.length, done: due.length };
    try {
      return run();
    } catch (error) {
      takeBack(before);
      throw error;
    }
  }

  const dataFile = file ? openDataFile(file, { fresh }) : undefined;
  const kept = dataFile?.read() ?? {};
  // Kinds of records that came after the file was written are taken from a new pharmacy.
  const beginning = kinds.every(([kind]) => kept[kind]) ? undefined : await begin();
  for (const [kind, records] of kinds) {
    records.load(kept[kind] ?? beginning?.[kind] ?? []);
    if (!kept[kind]) changed.set(kind, new Map(records.all().map((row) => [row.id, row])));
  }

  function write() {
    try {
      if (changed.size > 0) dataFile?.write(changed);
    } catch (error) {
      // On a full disk the service goes on with what the file holds, as if nobody had asked.
      takeBack({ undone: 0, done: 0 });
      throw error;
    } finally {
      changed.clear();
      undo.length = 0;
    }
    for (const act of due.splice(0)) act();
  }
  write();

  let waiting: Promise<void> | undefined;
  return {
    state,
    attempt,
    afterwards: (act) => void due.push(act),
    untilChanged<Sum>(name: string, sumUp: () => Sum): Sum {
      if (!sums.has(name)) sums.set(name, sumUp());
      return sums.get(name) as Sum;
    },
    // However many ask at once, one write is enough for all of them. By its next turn a request has made all its
    // changes: a bill never comes into the file without its key.
    save() {
      waiting ??= nextRequest().then(() => {
        waiting = undefined;
        write();
      });
      return waiting;
    },
    close: () => dataFile?.close(),
  };
}

import { setImmediate as nextRequest } from 'node:timers/promises';

import { openDataFile, type Changes, type Row } from './dataFile';
import type { Records } from './records';
import { createState, type Rows, type State } from './state';

export interface Store {
  state: State;
  /** Does all that `run` does or, when it throws, nothing of it. Only for what `run` does without waiting. */
  attempt: <Result>(run: () => Result) => Result;
  /** Does what can't be undone, such as telling others, once the running attempt has succeeded; or else never. */
  afterwards: (act: () => void) => void;
  /** Resolves when all that the state holds now is in the file. */
  save: () => Promise<void>;
}

type Step = () => void;

interface StoreOptions {
  /** Without it, the records live as long as the service. */
  file?: string;
  /** Begins anew, whatever the file holds. */
  fresh?: boolean;
}

/** Goes on from what the file holds, unless it is missing or a fresh start is wanted. */
export async function openStore(
  begin: () => Promise<Rows>,
  { file, fresh }: StoreOptions = {},
): Promise<Store & { close: () => void }> {
  const state = createState();
  const kinds = Object.entries(state) as unknown as [kind: keyof Rows, records: Records<Row>][];
  const changed: Changes = new Map();
  let running: { undo: Step[]; afterwards: Step[] } | undefined;
  for (const [kind, records] of kinds) {
    records.watch((id, row, earlier) => {
      if (file) changed.set(kind, (changed.get(kind) ?? new Map()).set(id, row));
      running?.undo.push(() => (earlier ? records.put(earlier) : records.remove(id)));
    });
  }

  function attempt<Result>(run: () => Result): Result {
    const outer = running;
    const { undo, afterwards } = (running = { undo: [] as Step[], afterwards: [] as Step[] });
    const takeBack = () => {
      running = undefined;
      for (const step of undo.reverse()) step();
    };
    let result: Result;
    try {
      result = run();
    } catch (error) {
      takeBack();
      throw error;
    } finally {
      running = outer;
    }
    // A part of a larger attempt goes with it.
    outer?.undo.push(takeBack);
    for (const act of afterwards) doAfterwards(act);
    return result;
  }

  function doAfterwards(act: Step): void {
    if (running) running.afterwards.push(act);
    else act();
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
    if (changed.size === 0) return;
    dataFile?.write(changed);
    // What couldn't be written stays, and goes with the next change.
    changed.clear();
  }
  write();

  let waiting: Promise<void> | undefined;
  return {
    state,
    attempt,
    afterwards: doAfterwards,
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

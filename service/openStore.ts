import { existsSync } from 'node:fs';
import { mkdir, readFile, rename, writeFile } from 'node:fs/promises';
import { dirname } from 'node:path';

import type { State } from './state';

interface Store {
  state: State;
  /** Resolves when all that the state holds now is in the file. */
  save: () => Promise<void>;
}

/** Goes on from what the file holds, unless it is missing or a fresh start is wanted. */
export async function openStore(file: string, beginning: State, fresh = false): Promise<Store> {
  // Kinds of records that came after the file was written are taken from the beginning.
  const state = existsSync(file) && !fresh ? { ...beginning, ...(await readState(file)) } : beginning;
  let writing = Promise.resolve();
  let waiting: Promise<void> | undefined;

  // However many ask while the file is being written, one more write is enough for all of them.
  function save(): Promise<void> {
    waiting ??= writing
      .catch(() => undefined)
      .then(() => {
        waiting = undefined;
        writing = writeState(file, state);
        return writing;
      });
    return waiting;
  }

  await save();
  return { state, save };
}

async function readState(file: string): Promise<Partial<State>> {
  try {
    return JSON.parse(await readFile(file, 'utf8'));
  } catch (cause) {
    throw new Error(`${file} can't be read. Start with --fresh to begin with a new pharmacy.`, { cause });
  }
}

/** The old file stays whole until the new one is complete. */
async function writeState(file: string, state: State): Promise<void> {
  await mkdir(dirname(file), { recursive: true });
  await writeFile(`${file}.new`, JSON.stringify(state), { mode: 0o600 });
  await rename(`${file}.new`, file);
}

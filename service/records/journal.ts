import { appendFile, mkdir, readFile, rename, writeFile } from 'node:fs/promises';
import { dirname } from 'node:path';
import { setImmediate as nextRequest } from 'node:timers/promises';

interface Content {
  /** All that there is to keep. */
  everything: () => object;
  /** What changed since it was last asked for; null when nothing did. */
  changes: () => object | null;
}

/**
 * Keeps records in a file: its first line holds all of them, each later line what changed since. So a change
 * costs the same however much there is. Gives the function that saves, which resolves once all is in the file.
 */
export function createJournal(file: string, { everything, changes }: Content): () => Promise<void> {
  let isWhole = false;
  let writing = Promise.resolve();
  let waiting: Promise<void> | undefined;

  async function write(): Promise<void> {
    const changed = changes();
    if (isWhole && !changed) return;
    const append = isWhole;
    // A write that fails may leave half a line behind; the next one then begins the file anew.
    isWhole = false;
    if (append) await appendFile(file, lineOf(changed));
    else await replaceFile(file, lineOf(everything()));
    isWhole = true;
  }

  // However many ask while the file is being written, one more write is enough for all of them.
  return function save() {
    waiting ??= writing
      .catch(() => undefined)
      // By its next turn a request has made all its changes: a bill never comes into the file without its key.
      .then(() => nextRequest())
      .then(() => {
        waiting = undefined;
        writing = write();
        return writing;
      });
    return waiting;
  };
}

/** The lines of a journal, the oldest first. */
export async function readJournal(file: string): Promise<unknown[]> {
  // A crash can cut the last line short. Nobody was told that what it says is saved.
  const lines = (await readFile(file, 'utf8')).split('\n').slice(0, -1);
  if (lines.length === 0) throw new Error('The file has no whole line.');
  return lines.map((line) => JSON.parse(line));
}

function lineOf(content: object | null): string {
  return `${JSON.stringify(content)}\n`;
}

/** The old file stays whole until the new one is complete. */
async function replaceFile(file: string, text: string): Promise<void> {
  await mkdir(dirname(file), { recursive: true });
  await writeFile(`${file}.new`, text, { mode: 0o600 });
  await rename(`${file}.new`, file);
}

/*
 * Guards the split between `first` and `later`. The test walks the static imports from the root
 * `index.ts`, collects the source of each module reached, and looks in it for quoted keys that
 * only `later` holds. It fails with a list of file and key, since such a text could be asked for
 * before a browser has fetched it.
 */
import { existsSync, readFileSync } from 'node:fs';
import { dirname, join, relative, resolve } from 'node:path';

import { first } from './en/first';
import { later } from './en/later';

const ROOT = join(__dirname, '../..');
/**
 * The order matters: a `.web` variant wins over the plain file, as the walk is about what a
 * browser loads.
 */
const ENDINGS = ['.web.ts', '.web.tsx', '.ts', '.tsx'];
/**
 * Matches only names starting with `@` or `.`, so most packages are passed over. `import type` is
 * skipped because it loads nothing at run time, and a dynamic `import()` has no `from`, which
 * keeps lazily loaded screens out of the walk.
 */
const IMPORT = /^(?:import|export) (?!type)[^;]*?from '([@.][^']+)'/gm;

function fileOf(importer: string, name: string): string | undefined {
  const path = name.startsWith('@/') ? join(ROOT, 'src', name.slice(2)) : resolve(dirname(importer), name);
  // Gives undefined when no ending fits, and the caller then ignores that import.
  return ENDINGS.map((ending) => path + ending).find(existsSync);
}

/** Every module that a browser has before it fetches another file. */
function startedWith(entry: string, found = new Map<string, string>()): Map<string, string> {
  const code = readFileSync(entry, 'utf8');
  // Recorded before its imports are followed, so modules that import each other don't recurse
  // forever.
  found.set(entry, code);
  for (const [, name = ''] of code.matchAll(IMPORT)) {
    const file = fileOf(entry, name);
    if (file && !found.has(file)) startedWith(file, found);
  }
  return found;
}

/**
 * Flattens nested texts into dotted keys: `{ setup: { address: { city: 'City / town' } } }` gives
 * `setup.address.city`. An empty object gives none.
 */
function keysOf(node: object, prefix = ''): string[] {
  return Object.entries(node).flatMap(([name, child]: [string, string | object]) =>
    typeof child === 'string' ? [prefix + name] : keysOf(child, `${prefix}${name}.`),
  );
}

it('has every text of the first screens in the first file', () => {
  const known = new Set(keysOf(first));
  // A key that `first` holds as well is available from the start, so it doesn't count as late.
  const keys = keysOf(later).filter((key) => !known.has(key));
  /** A whole key, also of a plural text, or the beginning of one that is put together. */
  const isLater = (text: string) =>
    keys.some(
      (key) => key.replace(/_(one|other)$/, '') === text || (/\..*\.$/.test(text) && key.startsWith(text)),
    );
  // The match stops at `$`, so a template such as `setup.address.${field}` yields
  // `setup.address.`, which counts as the beginning of a key. A beginning needs two dots; `setup.`
  // alone is not reported.
  const missing = [...startedWith(join(ROOT, 'index.ts'))].flatMap(([file, code]) =>
    [...code.matchAll(/['`]([a-z]\w*\.[\w.]*)/g)]
      .filter(([, text = '']) => isLater(text))
      .map(([, text]) => `${relative(ROOT, file)}: ${text}`),
  );
  // Comparing with an empty list, not a count, makes a failure print the offending files and keys.
  expect(missing).toEqual([]);
});

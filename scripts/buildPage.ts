import { createHash } from 'node:crypto';
import { readFileSync, renameSync, writeFileSync } from 'node:fs';
import { basename, join } from 'node:path';

import { bundle } from './expo';

const APP_SCRIPTS = /(<script src="[^"]+"[^>]*><\/script>)+/;

/** Puts one more page beside a built browser app, in the same frame: "bench/emptyApp.tsx" is "/emptyApp.html". */
export function buildPage(webFolder: string, entry: string): void {
  const name = basename(entry, '.tsx');
  const script = join(webFolder, `${name}.js`);
  bundle(entry, script, '--platform', 'web');
  // A browser keeps what it made of a script only when the name says that it never changes.
  const hashed = `${name}-${createHash('md5').update(readFileSync(script)).digest('hex')}.js`;
  renameSync(script, join(webFolder, hashed));
  const frame = readFileSync(join(webFolder, 'index.html'), 'utf8');
  const own = frame.replace(APP_SCRIPTS, `<script src="/${hashed}" defer></script>`);
  writeFileSync(join(webFolder, `${name}.html`), own);
}

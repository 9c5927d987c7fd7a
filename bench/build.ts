import { readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';

import { buildPage } from '../scripts/buildPage';
import { bundle, expo } from '../scripts/expo';

export const WEB_FOLDER = join(__dirname, '..', 'dist', 'bench');

/** Builds the release browser app, and beside it the pages that it is measured against. */
export function buildPages(): void {
  rmSync(WEB_FOLDER, { recursive: true, force: true });
  expo('export', '--platform', 'web', '--source-maps', '--output-dir', WEB_FOLDER);
  buildPage(WEB_FOLDER, 'bench/emptyApp.tsx');
  buildPage(WEB_FOLDER, 'bench/yardsticks.tsx');
}

/** The scripts that a page starts with; the others wait until their screens are opened. */
export function scriptsOf(page: string): string[] {
  const frame = readFileSync(join(WEB_FOLDER, `${page}.html`), 'utf8');
  return [...frame.matchAll(/<script src="([^"]+)"/g)].map(([, path = '']) => join(WEB_FOLDER, path));
}

/** Builds the file that Android starts, and gives its path. */
export function buildBytecode(entry: string): string {
  const output = join(WEB_FOLDER, 'android.hbc');
  bundle(entry, output, '--platform', 'android', '--minify', 'false', '--bytecode', 'true');
  return output;
}

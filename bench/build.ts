import { execFileSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

const PROJECT = join(__dirname, '..');
export const WEB_FOLDER = join(PROJECT, 'dist', 'bench');

function expo(...args: string[]): void {
  execFileSync('npx', ['expo', ...args], {
    cwd: PROJECT,
    stdio: ['ignore', 'ignore', 'inherit'],
    env: { ...process.env, EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1' },
  });
}

/** The release browser app, and beside it the pages that it is measured against. */
export function buildPages(): void {
  rmSync(WEB_FOLDER, { recursive: true, force: true });
  expo('export', '--platform', 'web', '--source-maps', '--output-dir', WEB_FOLDER);
  buildPage('emptyApp');
  buildPage('yardsticks');
}

/** One more page in the same frame as the app. */
function buildPage(name: string): void {
  const script = join(WEB_FOLDER, `${name}.js`);
  bundle('--platform', 'web', '--entry-file', `bench/${name}.tsx`, '--bundle-output', script);
  // A browser keeps what it made of a script only when the name says that it never changes.
  const hashed = `${name}-${createHash('md5').update(readFileSync(script)).digest('hex')}.js`;
  renameSync(script, join(WEB_FOLDER, hashed));
  const frame = readFileSync(join(WEB_FOLDER, 'index.html'), 'utf8');
  writeFileSync(join(WEB_FOLDER, `${name}.html`), frame.replace(/src="[^"]+"/, `src="/${hashed}"`));
}

/** The script that a page starts. */
export function scriptOf(page: string): string {
  const frame = readFileSync(join(WEB_FOLDER, `${page}.html`), 'utf8');
  return join(WEB_FOLDER, /<script src="([^"]+)"/.exec(frame)?.[1] ?? '');
}

/** What Android starts. */
export function buildBytecode(entry: string): string {
  const output = join(WEB_FOLDER, 'android.hbc');
  const target = ['--platform', 'android', '--entry-file', entry, '--bundle-output', output];
  bundle(...target, '--minify', 'false', '--bytecode', 'true');
  return output;
}

function bundle(...target: string[]): void {
  expo('export:embed', '--dev', 'false', ...target);
}

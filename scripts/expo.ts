import { execFileSync, spawn } from 'node:child_process';
import { join } from 'node:path';

const ROOT = join(__dirname, '..');

/** Node runs it by its file, since Windows starts what npm calls "expo" only in a shell. */
const EXPO = require.resolve('expo/bin/cli');

const inEnv = (settings: Record<string, string> = {}) => ({
  cwd: ROOT,
  env: { ...process.env, EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', ...settings },
});

/** Runs one command of the app's build tool; only its errors are shown. */
export function expo(...args: string[]): void {
  execFileSync(process.execPath, [EXPO, ...args], { ...inEnv(), stdio: ['ignore', 'ignore', 'inherit'] });
}

/** Opens the browser app with live reload, under build settings of its own. */
export function startExpo(settings: Record<string, string>): void {
  const bundler = spawn(process.execPath, [EXPO, 'start', '--web'], { ...inEnv(settings), stdio: 'inherit' });
  bundler.on('exit', (code) => process.exit(code ?? 0));
}

/** Builds the app into "dist/web", where the pharmacy service looks for it, or "dist/android". */
export function buildApp(platform: string): void {
  expo('export', '--platform', platform, '--output-dir', join('dist', platform));
}

/** Bundles a root component as a release does. */
export function bundle(entry: string, output: string, ...options: string[]): void {
  expo('export:embed', '--dev', 'false', '--entry-file', entry, '--bundle-output', output, ...options);
}

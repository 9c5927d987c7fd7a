import { execFileSync } from 'node:child_process';
import { join } from 'node:path';

/** Runs one command of the app's build tool; only its errors are shown. */
export function expo(...args: string[]): void {
  execFileSync('npx', ['expo', ...args], {
    cwd: join(__dirname, '..'),
    stdio: ['ignore', 'ignore', 'inherit'],
    env: { ...process.env, EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1' },
  });
}

/** Bundles a root component as a release does. */
export function bundle(entry: string, output: string, ...options: string[]): void {
  expo('export:embed', '--dev', 'false', '--entry-file', entry, '--bundle-output', output, ...options);
}

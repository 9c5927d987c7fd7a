import { execFileSync } from 'node:child_process';
import { join } from 'node:path';

const ROOT = join(__dirname, '..');

/** Builds the browser app where the pharmacy service looks for it. */
export function buildWebApp(): void {
  execFileSync('npx', ['expo', 'export', '--platform', 'web', '--output-dir', join('dist', 'web')], {
    cwd: ROOT,
    env: { ...process.env, EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1' },
    stdio: ['ignore', 'ignore', 'inherit'],
  });
}

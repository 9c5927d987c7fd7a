import { execFileSync } from 'node:child_process';
import { join } from 'node:path';

/** Builds the browser app where the pharmacy service looks for it. */
export function buildWebApp(): void {
  const cwd = join(__dirname, '..');
  execFileSync('npm', ['run', '--silent', 'build:web'], { cwd, stdio: ['ignore', 'ignore', 'inherit'] });
}

import { execFileSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];
const MAC_CHROME = '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome';
const WINDOWS_CHROME = 'Google/Chrome/Application/chrome.exe';
const WINDOWS_PROGRAMS = ['ProgramFiles', 'ProgramFiles(x86)', 'LocalAppData'];

/** The path of a browser for the tests: the Chromium that npm brings for Linux, else the machine's own. */
export async function findBrowser(): Promise<string> {
  if (process.env.TARVELO_BROWSER) return process.env.TARVELO_BROWSER;
  if (process.platform === 'linux' && process.arch === 'x64') return chromiumFromNpm();
  const folders = (process.env.PATH ?? '').split(delimiter);
  const candidates = [
    MAC_CHROME,
    ...WINDOWS_PROGRAMS.map((folder) => join(process.env[folder] ?? '', WINDOWS_CHROME)),
    ...folders.flatMap((folder: string) => NAMES.map((name) => join(folder, name))),
  ];
  const found = candidates.find((path) => existsSync(path));
  if (found) return found;
  throw new Error('The browser tests need Chrome or Chromium: install one, or name it in TARVELO_BROWSER.');
}

/**
 * Chromium from an npm package. It brings its libraries too, but unpacks them only where it takes the machine for a
 * cloud function.
 */
async function chromiumFromNpm(): Promise<string> {
  if (!hasLibraries()) process.env.AWS_EXECUTION_ENV = 'AWS_Lambda_nodejs20.x';
  const { default: chromium } = await import('@sparticuz/chromium');
  return chromium.executablePath();
}

function hasLibraries(): boolean {
  try {
    return execFileSync('/sbin/ldconfig', ['-p'], { encoding: 'utf8' }).includes('libnss3.so');
  } catch {
    return false;
  }
}

import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readdirSync, readFileSync, renameSync, rmSync } from 'node:fs';
import { join } from 'node:path';

import { bundle } from '../scripts/expo';

const ROOT = join(__dirname, '..');
const FOLDER = join(ROOT, 'dist', 'phone');
const SETTINGS = ['index.ts', 'app.json', 'package-lock.json', 'babel.config.js', 'metro.config.js'];

/** The app as a release has it for Android, as readable JavaScript; built only when its sources have changed. */
export function appBundle(): string {
  const name = `${fingerprint()}.js`;
  const file = join(FOLDER, name);
  if (existsSync(file)) return file;
  // One screen asks the assistant, which an app offers only when it is built so.
  process.env.EXPO_PUBLIC_ASK_TARVELO = '1';
  mkdirSync(FOLDER, { recursive: true });
  const unfinished = join(FOLDER, `${process.pid}.unfinished`);
  bundle('index.ts', unfinished, '--platform', 'android', '--minify', 'false');
  for (const old of readdirSync(FOLDER).filter((other) => other.endsWith('.js'))) rmSync(join(FOLDER, old));
  renameSync(unfinished, file);
  return file;
}

function fingerprint(): string {
  const sources = readdirSync(join(ROOT, 'src'), { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isFile() && !/\.(test|web)\./.test(entry.name))
    .map((entry) => join(entry.parentPath, entry.name));
  const hash = createHash('md5');
  for (const file of [...sources.sort(), ...SETTINGS.map((name) => join(ROOT, name))])
    hash.update(file).update(readFileSync(file));
  return hash.digest('hex');
}

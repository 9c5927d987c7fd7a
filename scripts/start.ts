/*
 * Builds the browser app, starts the pharmacy service on its data file and prints who can sign in.
 * The build comes first, so a failed one ends the script with code 1 before the service starts.
 */
import { existsSync } from 'node:fs';

import { buildApp } from './expo';
import { DEMO_PASSWORD, DEMO_USERS } from '../service/demo/people';
import { DATA_FILE, startService } from '../service/startService';

/** Builds the browser app and opens the demo pharmacy for it, all on this machine. */
async function start(): Promise<void> {
  console.log('Building the browser app…');
  buildApp('web');
  const fresh = process.argv.includes('--fresh');
  // Asked before the service starts, while a missing file still tells that there are no records
  // yet.
  if (fresh || !existsSync(DATA_FILE)) console.log(`A new pharmacy begins; its records lie in ${DATA_FILE}.`);
  const { url } = await startService({ file: DATA_FILE, fresh });
  // Pads the usernames to one width, so that the second column lines up.
  const widest = Math.max(...DEMO_USERS.map(({ username }) => username.length));
  console.log(`\nTarvelo is open at ${url}\n\nSign in with the password "${DEMO_PASSWORD}" as\n`);
  for (const { username, may } of DEMO_USERS) console.log(`  ${username.padEnd(widest)}  ${may}`);
  console.log('\nCtrl+C closes the pharmacy; its records stay. "npm start -- --fresh" begins anew.');
}

start().catch((error: Error) => {
  console.error(error.message);
  process.exit(1);
});

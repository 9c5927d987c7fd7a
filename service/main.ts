/*
 * Starts the pharmacy server with the options from the command line, then prints its address and
 * the demo users with their password.
 */
import { parseArgs } from 'node:util';

import { DEMO_PASSWORD, DEMO_USERS } from './demo';
import { DATA_FILE, startService } from './startService';

const { values } = parseArgs({
  options: {
    port: { type: 'string', default: '4180' },
    data: { type: 'string', default: DATA_FILE },
    fresh: { type: 'boolean', default: false },
    dev: { type: 'boolean', default: false },
  },
});

async function main(): Promise<void> {
  const { port, data: file, fresh, dev } = values;
  // The port arrives as text, so it is converted here.
  const { url } = await startService({ port: Number(port), file, fresh, dev });
  console.log(`The pharmacy server listens on ${url}\n`);
  for (const { username, may } of DEMO_USERS) console.log(`  ${username.padEnd(10)}${may}`);
  console.log(`\n  Everybody's password is ${DEMO_PASSWORD}`);
}

// When the start fails, only the message is printed and the process ends with code 1.
main().catch((error: Error) => {
  console.error(error.message);
  process.exit(1);
});

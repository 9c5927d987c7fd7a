import { spawn } from 'node:child_process';

import { DATA_FILE, startService } from '../service/startService';

/** Starts the pharmacy service, and the app with live reload against it. */
async function dev(): Promise<void> {
  const { url } = await startService({ file: DATA_FILE, dev: true });
  console.log(`The pharmacy service listens at ${url}`);
  const bundler = spawn('npx', ['expo', 'start', '--web'], {
    env: { ...process.env, EXPO_PUBLIC_SERVER_URL: url, EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1' },
    stdio: 'inherit',
  });
  bundler.on('exit', (code) => process.exit(code ?? 0));
}

dev().catch((error: Error) => {
  console.error(error.message);
  process.exit(1);
});

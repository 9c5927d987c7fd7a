import { startExpo } from './expo';
import { DATA_FILE, startService } from '../service/startService';

/**
 * Starts the app with live reload, and the pharmacy service with it. Another root component starts without the
 * service.
 */
async function dev(entry: string | undefined): Promise<void> {
  if (entry) return startExpo({ TARVELO_ENTRY: entry });
  const { url } = await startService({ file: DATA_FILE, dev: true });
  console.log(`The pharmacy service listens at ${url}`);
  startExpo({ EXPO_PUBLIC_SERVER_URL: url });
}

dev(process.argv[2]).catch((error: Error) => {
  console.error(error.message);
  process.exit(1);
});

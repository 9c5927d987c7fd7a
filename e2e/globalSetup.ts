import { findBrowser } from './findBrowser';
import { buildPage } from '../scripts/buildPage';
import { buildApp } from '../scripts/expo';
import { WEB_FOLDER } from '../service/startService';

/** Finds a browser and builds the app once for all journeys. */
export default async function globalSetup(): Promise<void> {
  process.env.TARVELO_BROWSER = await findBrowser();
  if (process.env.TARVELO_WEB_APP_BUILT) return;
  // One journey asks the assistant, which an app offers only when it is built so.
  process.env.EXPO_PUBLIC_ASK_TARVELO = '1';
  buildApp('web');
  buildPage(WEB_FOLDER, 'e2e/readAloud.tsx');
}

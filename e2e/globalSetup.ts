import { findBrowser } from './findBrowser';
import { buildWebApp } from '../scripts/buildWebApp';

/** Finds a browser and builds the app once for all journeys. */
export default async function globalSetup(): Promise<void> {
  process.env.TARVELO_BROWSER = await findBrowser();
  if (!process.env.TARVELO_WEB_APP_BUILT) buildWebApp();
}

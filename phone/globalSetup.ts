import { appBundle } from './appBundle';

/** Builds the app once for all phones. */
export default function globalSetup(): void {
  appBundle();
}

import type { ApiClient } from '@/api/createApiClient';
import { languagePreferences } from '@/i18n/languagePreferences';
import { setCurrentLanguage } from '@/i18n/translate';

import { createBackgroundApi } from './createBackgroundApi';
import { getLiveApi } from './liveApi';
import { runFollowUpCheck } from './runFollowUpCheck';

/** What the device runs when it wakes the app; nobody watches, so it never fails. */
export async function followUpTask(): Promise<void> {
  try {
    const api = getLiveApi() ?? (await clientWithoutApp());
    if (api) await runFollowUpCheck(api);
  } catch {
    // The next run tries again.
  }
}

async function clientWithoutApp(): Promise<ApiClient | null> {
  const api = await createBackgroundApi();
  if (api) setCurrentLanguage(await languagePreferences.getLanguage());
  return api;
}

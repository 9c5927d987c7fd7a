import { DEFAULT_API_BASE_URL } from '@/api/config';
import { createApiClient, type ApiClient } from '@/api/createApiClient';
import { fetchReceivables } from '@/features/customers/receivables/receivable';
import { fetchRefillsDue, fetchStoppedBuying } from '@/features/customers/refills/refill';
import { fetchPayables } from '@/features/purchasing/payables/payable';
import { fetchOpenDeliveries } from '@/features/sales/deliveries/homeDelivery';
import { languagePreferences } from '@/i18n/languageStore';
import { setCurrentLanguage, t } from '@/i18n/translate';
import { nativeNotifier } from '@/platform/notifier';
import { exchangeRefreshToken, refreshInTurn, tokenStore } from '@/session/tokens';

import { followUpMessage, type FollowUpMessage } from './followUpMessage';

let liveApi: ApiClient | null = null;

/** Lends the signed-in session's client to the background check; null takes it back. */
export function setLiveApi(api: ApiClient | null): void {
  liveApi = api;
}

/** What the device runs when it wakes the app; nobody watches, so it never fails. */
export async function followUpTask(): Promise<void> {
  try {
    const api = liveApi ?? (await clientWithoutApp());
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

/** Asks the server what needs following up, notifies of it and answers what it said. */
async function runFollowUpCheck(
  api: ApiClient,
  notifier = nativeNotifier(),
): Promise<FollowUpMessage | undefined> {
  const [refills, stopped, deliveries, receivables, payables] = await Promise.all([
    available(fetchRefillsDue(api)),
    available(fetchStoppedBuying(api)),
    available(fetchOpenDeliveries(api)),
    available(fetchReceivables(api)),
    available(fetchPayables(api)),
  ]);
  const message = followUpMessage(refills, stopped, { deliveries, receivables, payables });
  if (message) notifier?.show(t('customers.followUp.channel'), message.title, message.body, message.link);
  return message;
}

/** A list that the user may not see, or that doesn't come, must not keep the others from being told. */
async function available<Row>(request: Promise<Row[] | null>): Promise<Row[]> {
  return (await request.catch(() => null)) ?? [];
}

/** A client that lives on the stored session while no screen is open; null when nobody is signed in. */
async function createBackgroundApi(): Promise<ApiClient | null> {
  if (!(await tokenStore.getRefreshToken())) return null;
  const branchId = await tokenStore.getBranchId();
  let accessToken: string | null = null;

  const refreshTokens = async () => {
    const refreshToken = await tokenStore.getRefreshToken();
    if (!refreshToken) return false;
    const tokens = await exchangeRefreshToken(api, refreshToken);
    // Whoever signed in or out at the counter in the meantime has the last word.
    if ((await tokenStore.getRefreshToken()) !== refreshToken) return false;
    accessToken = tokens.accessToken;
    await tokenStore.setRefreshToken(tokens.refreshToken);
    return true;
  };

  const api = createApiClient({
    getBaseUrl: () => DEFAULT_API_BASE_URL,
    getAccessToken: () => accessToken,
    getBranchId: () => branchId,
    refreshSession: () => refreshInTurn(refreshTokens),
  });
  return api;
}

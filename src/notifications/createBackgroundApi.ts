import { DEFAULT_API_BASE_URL } from '@/api/config';
import { createApiClient, type ApiClient } from '@/api/createApiClient';
import { exchangeRefreshToken, refreshInTurn } from '@/session/tokenRefresh';
import { tokenStore } from '@/session/tokenStore';

/** A client that lives on the stored session while no screen is open; null when nobody is signed in. */
export async function createBackgroundApi(): Promise<ApiClient | null> {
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

import type { ApiClient } from '@/api/createApiClient';
import { t } from '@/i18n/translate';
import { keepsSecrets, readSecret, removeSecret, writeSecret } from '@/platform/secureStore';
import { oneWindowAtATime } from '@/platform/windowNews';

import { createQueue } from './createQueue';

export interface TokenPair {
  accessToken: string;
  refreshToken: string;
}

const queue = createQueue();

/**
 * One token refresh at a time, whoever asks for it: a refresh token that is posted twice looks stolen, and
 * the server ends the session. The work must read the stored token itself, when its turn has come.
 */
export function refreshInTurn<T>(refresh: () => Promise<T>): Promise<T> {
  return queue(() => oneWindowAtATime('token-refresh', refresh));
}

export function exchangeRefreshToken(api: ApiClient, refreshToken: string): Promise<TokenPair> {
  return api.post('/api/v1/auth/refresh', { refreshToken }, { auth: false, retry: true });
}

const SERVICES = {
  refreshToken: 'com.tarvelo.mobile.refresh-token',
  branch: 'com.tarvelo.mobile.branch',
  serverUrl: 'com.tarvelo.mobile.server-url',
};

async function keep(service: string, value: string | null): Promise<void> {
  if (!value) return removeSecret(service);
  if (!keepsSecrets()) throw new Error(t('auth.needsHttps'));
  return writeSecret(service, value);
}

/** Stores the session's tokens in the device's secure store. */
export const tokenStore = {
  getRefreshToken: () => readSecret(SERVICES.refreshToken),
  setRefreshToken: (value: string | null) => keep(SERVICES.refreshToken, value),
  getBranchId: () => readSecret(SERVICES.branch),
  setBranchId: (value: string | null) => keep(SERVICES.branch, value),
  /** Read by nobody yet: each start begins with the server that the app was built for. */
  getServerUrl: () => readSecret(SERVICES.serverUrl),
  setServerUrl: (value: string | null) => keep(SERVICES.serverUrl, value),
  async clearSession(): Promise<void> {
    await Promise.all([removeSecret(SERVICES.refreshToken), removeSecret(SERVICES.branch)]);
  },
};

export type TokenStore = typeof tokenStore;

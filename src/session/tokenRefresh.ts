import type { ApiClient } from '@/api/createApiClient';
import { oneWindowAtATime } from '@/platform/oneWindowAtATime';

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

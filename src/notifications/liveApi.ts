import type { ApiClient } from '@/api/createApiClient';

let liveApi: ApiClient | null = null;

/** Lends the signed-in session's client to the background check; null takes it back. */
export function setLiveApi(api: ApiClient | null): void {
  liveApi = api;
}

export function getLiveApi(): ApiClient | null {
  return liveApi;
}

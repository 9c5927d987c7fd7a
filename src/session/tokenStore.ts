/*
 * Keeps three strings under fixed service names in secure storage, each with its own getter and
 * setter. The setters share one helper that turns a missing value into a removal.
 */
import { readSecret, removeSecret, writeSecret } from '@/platform/secureStore';

const SERVICES = {
  refreshToken: 'com.tarvelo.mobile.refresh-token',
  branch: 'com.tarvelo.mobile.branch',
  serverUrl: 'com.tarvelo.mobile.server-url',
};

function keep(service: string, value: string | null): Promise<void> {
  // An empty string is falsy, so it removes the entry just as null does.
  return value ? writeSecret(service, value) : removeSecret(service);
}

/** What outlives the app's process, in the device's secure store. */
export const tokenStore = {
  getRefreshToken: () => readSecret(SERVICES.refreshToken),
  setRefreshToken: (value: string | null) => keep(SERVICES.refreshToken, value),
  getBranchId: () => readSecret(SERVICES.branch),
  setBranchId: (value: string | null) => keep(SERVICES.branch, value),
  getServerUrl: () => readSecret(SERVICES.serverUrl),
  setServerUrl: (value: string | null) => keep(SERVICES.serverUrl, value),
  async clearSession(): Promise<void> {
    // The server URL is left in place, so it outlives the session.
    await Promise.all([removeSecret(SERVICES.refreshToken), removeSecret(SERVICES.branch)]);
  },
};

export type TokenStore = typeof tokenStore;

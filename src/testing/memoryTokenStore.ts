import type { TokenStore } from '@/session/tokens';

/** A device's token store for tests; with a refresh token the app starts signed in. */
export function memoryTokenStore(
  refreshToken: string | null = null,
  branchId: string | null = null,
): TokenStore {
  const stored = { refreshToken, branchId, serverUrl: null as string | null };
  return {
    getRefreshToken: async () => stored.refreshToken,
    setRefreshToken: async (value) => void (stored.refreshToken = value),
    getBranchId: async () => stored.branchId,
    setBranchId: async (value) => void (stored.branchId = value),
    getServerUrl: async () => stored.serverUrl,
    setServerUrl: async (value) => void (stored.serverUrl = value),
    clearSession: async () => void Object.assign(stored, { refreshToken: null, branchId: null }),
  };
}

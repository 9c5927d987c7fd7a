import { createApiClient } from '@/api/createApiClient';

import type { FakeServer } from './fakeServer';

/** The app's client of a test's server, for code that is tried without a session. */
export function clientOf({ fetchImpl }: Pick<FakeServer, 'fetchImpl'>) {
  return createApiClient({
    fetchImpl,
    getBaseUrl: () => 'http://pharmacy.example',
    getAccessToken: () => null,
    getBranchId: () => null,
    refreshSession: async () => false,
    retryDelaysMs: [],
  });
}

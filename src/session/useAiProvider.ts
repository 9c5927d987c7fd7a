/*
 * Reduces the server's prescription settings for a branch to true, false or null. The answer is
 * held with its branch, so one left over from another branch is not shown.
 */
import { useEffect, useState } from 'react';

import type { ApiClient } from '@/api/createApiClient';

interface PrescriptionSettings {
  providerConfigured?: unknown;
}

/** Whether the branch has an AI provider; null until known, and for users without any AI permission. */
export function useAiProvider(
  api: ApiClient,
  branchId: string | undefined,
  permissions: ReadonlySet<string>,
): boolean | null {
  const usesAi = [...permissions].some((permission) => permission.startsWith('ai.'));
  const askedFor = usesAi && branchId ? branchId : null;
  const [answer, setAnswer] = useState<{ branchId: string; configured: boolean } | null>(null);

  useEffect(() => {
    if (!askedFor) return;
    let isWanted = true;
    api
      .get<PrescriptionSettings>(`/api/v1/prescriptions/settings?branchId=${askedFor}`)
      .then((settings) => {
        const configured = settings?.providerConfigured;
        // A reply without a boolean leaves the result at null instead of turning it into false.
        if (isWanted && typeof configured === 'boolean') setAnswer({ branchId: askedFor, configured });
      })
      .catch(() => undefined);
    return () => {
      isWanted = false;
    };
  }, [api, askedFor]);

  // After a switch from b1 to b2, the answer held for b1 fails this comparison and gives null
  // until b2's reply arrives.
  return answer !== null && answer.branchId === askedFor ? answer.configured : null;
}

import { useEffect, useEffectEvent } from 'react';

import type { ApiClient } from '@/api/createApiClient';

const CHECK_MS = 10_000;

/** While `isAway`, asks quietly, again and again, whether the server answers; the client notices when it does. */
export function useWaitForServer(api: ApiClient, isAway: boolean, onAnswer: () => void = () => {}): void {
  const hear = useEffectEvent(onAnswer);
  useEffect(() => {
    if (!isAway) return;
    let isWanted = true;
    const ask = () =>
      api.get('/api/v1/meta', { auth: false }).then(
        () => isWanted && hear(),
        () => undefined,
      );
    const clock = setInterval(ask, CHECK_MS);
    return () => {
      isWanted = false;
      clearInterval(clock);
    };
  }, [api, isAway]);
}

import { useEffect, useEffectEvent } from 'react';

import { ApiError } from '@/api/ApiError';

import { outcomeOf } from './outcomeOf';

/**
 * Loads a record again when a save was refused because a colleague has changed it meanwhile. Saved once more, the
 * draft then holds both their changes (see `useDraft`).
 */
export function useReloadOnConflict(error: Error | null, reload: () => Promise<unknown>): void {
  const loadAgain = useEffectEvent(reload);
  useEffect(() => {
    if (error instanceof ApiError && error.code === 'concurrency_conflict') void outcomeOf(loadAgain);
  }, [error]);
}

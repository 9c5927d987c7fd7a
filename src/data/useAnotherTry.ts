import { useEffect, useEffectEvent, useRef } from 'react';

import { isOffline } from '@/api/ApiError';
import { useAuth } from '@/session/useAuth';

const FIRST_WAIT_MS = 1000;
const LONGEST_WAIT_MS = 60_000;
/** After that long a failure has nothing to do with the one before. */
const FORGOTTEN_MS = 180_000;

/**
 * Repeats something that failed for lack of an answer as soon as the server answers again. Pauses grow where
 * repeating never helps, as with something that takes the server too long.
 */
export function useAnotherTry(error: Error | null, tryAgain: () => void): void {
  const { serverUnreachable } = useAuth();
  const unanswered = !serverUnreachable && isOffline(error) ? error : null;
  const last = useRef({ startedAt: 0, waitMs: 0 });
  const start = useEffectEvent(tryAgain);

  useEffect(() => {
    if (!unanswered) return;
    const { startedAt, waitMs } = last.current;
    const isFirst = Date.now() - startedAt > FORGOTTEN_MS;
    const nextMs = isFirst ? FIRST_WAIT_MS : Math.min(2 * waitMs, LONGEST_WAIT_MS);
    const timer = setTimeout(() => {
      last.current = { startedAt: Date.now(), waitMs: nextMs };
      start();
    }, nextMs);
    return () => clearTimeout(timer);
  }, [unanswered]);
}

import { useEffect, useEffectEvent, useRef } from 'react';

import { useNotifications } from './useNotifications';

/** Calls back when a lost connection is there again: of what happened meanwhile nobody tells afterwards. */
export function useReconnected(onReturn: () => void): void {
  const { connected } = useNotifications();
  const wasLost = useRef(false);
  const catchUp = useEffectEvent(onReturn);

  useEffect(() => {
    if (!connected) return;
    if (wasLost.current) catchUp();
    return () => {
      wasLost.current = true;
    };
  }, [connected]);
}

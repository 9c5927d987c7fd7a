import { createContext, use, useEffect, useEffectEvent, useRef } from 'react';

/** A live event of the server. */
export interface HubEvent {
  type: string;
  branchId?: string;
  payload: Record<string, unknown>;
}

export type HubEventHandler = (event: HubEvent) => void;

export interface LiveEvents {
  /** True only while the connection is up. */
  connected: boolean;
  /** Hands every event to the handler until the returned function is called. */
  subscribe: (handler: HubEventHandler) => () => void;
}

export const NotificationsContext = createContext<LiveEvents>({
  connected: false,
  subscribe: () => () => {},
});

export function useNotifications(): LiveEvents {
  return use(NotificationsContext);
}

/** Calls back when a lost live connection is back. Events that happened meanwhile are not sent again. */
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

import { createContext, use } from 'react';

/** A live event, or a row of the inbox. */
export interface HubEvent {
  /** Inbox rows only. */
  id: string;
  type: string;
  branchId?: string;
  payload: Record<string, unknown>;
  /** Inbox rows only. */
  read: boolean;
  /** Inbox rows only. */
  occurredAt: string;
}

export type HubEventHandler = (event: HubEvent) => void;

export interface LiveEvents {
  /** True only while the connection is up. */
  connected: boolean;
  /** Hands every event to the handler until the answered function is called. */
  subscribe: (handler: HubEventHandler) => () => void;
}

export const NotificationsContext = createContext<LiveEvents>({
  connected: false,
  subscribe: () => () => {},
});

export function useNotifications(): LiveEvents {
  return use(NotificationsContext);
}

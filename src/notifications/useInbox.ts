import { createContext, use } from 'react';

export interface Inbox {
  /** 0 while nobody can open the inbox. */
  unread: number;
  setUnread: (change: number | ((unread: number) => number)) => void;
  /** Loads the count again; when that fails, it stays as it is. */
  refresh: () => Promise<void>;
}

export const InboxContext = createContext<Inbox>({
  unread: 0,
  setUnread: () => {},
  refresh: async () => {},
});

export function useInbox(): Inbox {
  return use(InboxContext);
}

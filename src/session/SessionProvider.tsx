import { useLayoutEffect, useState, useSyncExternalStore, type ReactNode } from 'react';

import { sessionNews } from '@/platform/sessionNews';

import { accessOf } from './access';
import { createSession, type SessionOptions } from './createSession';
import { useAiProvider } from './useAiProvider';
import { AuthContext, type AuthValue } from './useAuth';

interface SessionProviderProps extends SessionOptions {
  children: ReactNode;
}

/** Restores the session when the app starts and hands it to everything below. */
export function SessionProvider({ children, ...options }: SessionProviderProps) {
  const [session] = useState(() => createSession(options));
  const state = useSyncExternalStore(session.subscribe, session.getState);
  const { status, me, notice, serverUnreachable } = state;
  const access = accessOf(state);
  const branchId = status === 'signedIn' ? access.branch?.branchId : undefined;
  const aiProvider = useAiProvider(session.api, branchId, access.permissions);

  // Before anything is painted: the stored session is read meanwhile.
  useLayoutEffect(() => {
    void session.retry();
    return sessionNews.onNews(() => void session.follow());
  }, [session]);

  const value: AuthValue = {
    ...session,
    ...access,
    status,
    notice,
    serverUnreachable,
    aiProvider,
    user: me,
    mustChangePassword: me?.mustChangePassword ?? false,
    serverUrl: session.serverUrl(),
  };
  return <AuthContext value={value}>{children}</AuthContext>;
}

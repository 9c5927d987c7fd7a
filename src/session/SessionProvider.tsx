/*
 * Keeps one session for as long as the component lives and passes its state, its methods and the
 * user's rights down in one context value. A layout effect starts the restore and listens to other
 * windows. While the user is signed in, further effects wait for an unreachable server and load
 * the user again when the app comes to the front. The AI provider is asked for separately,
 * whenever the branch changes.
 */
import { useEffect, useLayoutEffect, useState, useSyncExternalStore, type ReactNode } from 'react';
import { AppState } from 'react-native';

import type { ApiClient } from '@/api/createApiClient';
import { windowNews } from '@/platform/windowNews';

import { accessOf } from './access';
import { createSession, type SessionOptions } from './createSession';
import { AuthContext, type AuthValue } from './useAuth';
import { useWaitForServer } from './useWaitForServer';

interface SessionProviderProps extends SessionOptions {
  children: ReactNode;
}

/** Restores the session when the app starts and hands it to everything below. */
export function SessionProvider({ children, ...options }: SessionProviderProps) {
  // Only the options of the first render count: later ones neither reach the session nor replace
  // it.
  const [session] = useState(() => createSession(options));
  const state = useSyncExternalStore(session.subscribe, session.getState);
  const { status, me, notice, lostBranch, serverUnreachable } = state;
  const access = accessOf(state);
  // Undefined until the user is signed in, which keeps the AI settings from being asked for too
  // early.
  const branchId = status === 'signedIn' ? access.branch?.branchId : undefined;
  const aiProvider = useAiProvider(session.api, branchId, access.permissions);

  // Before anything is painted: the stored session is read meanwhile.
  useLayoutEffect(() => {
    void session.retry();
    return windowNews.onNews('session', () => void session.follow());
  }, [session]);

  const isSignedIn = status === 'signedIn';
  useWaitForServer(session.api, isSignedIn && serverUnreachable);
  useEffect(() => {
    if (!isSignedIn) return;
    // Rights are given and taken while the device lies in a pocket.
    const awake = AppState.addEventListener('change', (appState) => {
      if (appState === 'active') void session.refreshMe().catch(() => undefined);
    });
    return () => awake.remove();
  }, [session, isSignedIn]);

  // Later entries win: a field named below replaces one of the same name from the session or the
  // access.
  const value: AuthValue = {
    ...session,
    ...access,
    status,
    notice,
    lostBranch,
    serverUnreachable,
    aiProvider,
    user: me,
    mustChangePassword: me?.mustChangePassword ?? false,
    serverUrl: session.serverUrl(),
  };
  return <AuthContext value={value}>{children}</AuthContext>;
}

interface PrescriptionSettings {
  providerConfigured?: unknown;
}

/** Whether the branch has an AI provider; null until known, and for users without any AI permission. */
function useAiProvider(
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
        // An answer that comes after a change of branch, or without a plain true or false, leaves
        // things as they were.
        if (isWanted && typeof configured === 'boolean') setAnswer({ branchId: askedFor, configured });
      })
      .catch(() => undefined);
    return () => {
      isWanted = false;
    };
  }, [api, askedFor]);

  // After a change from branch A to B, the answer for A no longer counts, so this is null until B
  // has answered.
  return answer !== null && answer.branchId === askedFor ? answer.configured : null;
}

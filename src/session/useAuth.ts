import { createContext, use } from 'react';

import { accessOf, type Access, type MeRecord } from './access';
import type { Session, SessionState } from './createSession';

type Operations = Omit<Session, 'getState' | 'subscribe' | 'serverUrl'>;

/** The session as every screen reads it. */
export interface AuthValue extends Access, Operations {
  status: SessionState['status'];
  notice: string | null;
  lostBranch: SessionState['lostBranch'];
  serverUnreachable: boolean;
  /** Whether the selected branch has an AI provider; null until known. */
  aiProvider: boolean | null;
  user: MeRecord | null;
  mustChangePassword: boolean;
  serverUrl: string;
}

/** Outside a session nobody is signed in, and there is no server to talk to. */
const SIGNED_OUT = {
  ...accessOf({ me: null, branchId: null }),
  status: 'signedOut',
  user: null,
  mustChangePassword: false,
  refreshMe: async () => {},
} as Partial<AuthValue> as AuthValue;

export const AuthContext = createContext(SIGNED_OUT);

export function useAuth(): AuthValue {
  return use(AuthContext);
}

/** Names the signed-in user at the selected branch; null while nobody is signed in. */
export function useWorkplace(): string | null {
  const { status, user, branch } = useAuth();
  return status === 'signedIn' ? `${user?.id}|${branch?.branchId ?? ''}` : null;
}

import { useAuth } from './useAuth';

/** Names the signed-in user at the selected branch; null while nobody is signed in. */
export function useWorkplace(): string | null {
  const { status, user, branch } = useAuth();
  return status === 'signedIn' ? `${user?.id}|${branch?.branchId ?? ''}` : null;
}

import { useOptionalQuery } from '@/data/useOptionalQuery';
import { fetchSettings } from '@/features/setup/settings/settings';
import { useAuth } from '@/session/useAuth';

/**
 * Whether somebody who may approve adjustments may approve their own. While nobody knows, yes: the server has the
 * last word.
 */
export function useSelfApproval(enabled: boolean): boolean {
  const { api } = useAuth();
  const settings = useOptionalQuery(() => fetchSettings(api), [], { enabled, staleMs: 0 });
  return settings.data?.allowSelfApprovedAdjustments !== false;
}

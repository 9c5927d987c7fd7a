import { useOptionalQuery } from '@/data/useOptionalQuery';
import { useAuth } from '@/session/useAuth';

interface ApprovalRule {
  allowSelfApprovedAdjustments?: boolean;
}

/**
 * Whether somebody who may approve adjustments may approve their own. While nobody knows, yes: the server has the
 * last word.
 */
export function useSelfApproval(enabled: boolean): boolean {
  const { api } = useAuth();
  const settings = useOptionalQuery(() => api.get<ApprovalRule>('/api/v1/organization/settings'), [], {
    enabled,
  });
  return settings.data?.allowSelfApprovedAdjustments !== false;
}

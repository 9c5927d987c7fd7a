import type { ApiClient } from '@/api/createApiClient';
import { numberOrNull, optional } from '@/format/typed';

export type RetentionClass = 'operational' | 'statutory' | 'stock_ledger' | 'audit_security' | 'saas_billing';

/** Records that may not be deleted as long as the hold lasts. */
export interface LegalHold {
  id: string;
  /** Null when it covers a whole class. */
  tableName: string | null;
  retentionClass: RetentionClass | null;
  /** Null for every pharmacy. */
  organizationId: string | null;
  /** The year in which the financial year begins; null for every year. */
  financialYear: number | null;
  isActive: boolean;
  /** Kept by the server itself: nobody can release it. */
  isSystem: boolean;
  reason: string;
  releaseReason: string | null;
}

/** Whether a hold can be ended. Those of the law stay for ever. */
export function mayRelease({ isActive, isSystem }: Pick<LegalHold, 'isActive' | 'isSystem'>): boolean {
  return isActive && !isSystem;
}

export const MAX_REASON_LENGTH = 500;

type TypedHold = Partial<Record<'tableName' | 'organizationId' | 'financialYear' | 'reason', string>>;

export function fetchHolds(api: ApiClient): Promise<LegalHold[]> {
  return api.get('/api/v1/platform/retention/holds');
}

export function placeHold(api: ApiClient, typed: TypedHold): Promise<true> {
  return api.send('POST', '/api/v1/platform/retention/holds', {
    organizationId: optional(typed.organizationId),
    retentionClass: null,
    tableName: optional(typed.tableName),
    financialYear: numberOrNull(typed.financialYear),
    reason: optional(typed.reason),
  });
}

export function releaseHold(
  api: ApiClient,
  id: string,
  { reason, idempotencyKey }: { reason: string; idempotencyKey: string },
): Promise<true> {
  return api.send('POST', `/api/v1/platform/retention/holds/${id}/release`, { reason }, { idempotencyKey });
}

import type { ApiClient } from '@/api/createApiClient';
import { newId } from '@/platform/newId';

export interface CashCountRequest {
  branchId: string;
  /** Always the server's today. */
  date: null;
  counted: number;
  note: string | null;
}

/** How a count of the drawer compares with the cash book. */
export interface CashCountResult {
  counted: number;
  expected: number;
  /** Negative when cash is missing; null when this count has opened the book. */
  difference: number | null;
}

/** A count as it is typed, with the key of its saving. */
export const blankCount = () => ({ counted: '', note: '', idempotencyKey: newId() });

export function recordCashCount(
  api: ApiClient,
  count: CashCountRequest,
  idempotencyKey: string,
): Promise<CashCountResult> {
  return api.post('/api/v1/accounts/cash-counts', count, { idempotencyKey });
}

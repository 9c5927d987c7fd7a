import { optional } from '@/format/typed';

import { refuse } from '../server/refuse';

const MAX_REASON_LENGTH = 500;

/**
 * The reason that a request gives for taking back a payment or a bill; refused when it is missing or too
 * long.
 */
export function cancelReason(kind: 'collection' | 'supplier_payment' | 'sales', body: unknown): string {
  const fault = kind === 'sales' ? 'sales.cancel_reason' : (`${kind}.reason` as const);
  const reason = optional((body as { reason?: string }).reason);
  if (!reason) return refuse(`${fault}_required`, { field: 'reason' });
  if (reason.length > MAX_REASON_LENGTH) {
    refuse(`${fault}_too_long`, { field: 'reason', values: { maxLength: MAX_REASON_LENGTH } });
  }
  return reason;
}

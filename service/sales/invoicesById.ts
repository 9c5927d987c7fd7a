import type { Invoice } from './invoice';
import type { State } from '../records/state';
import { byId, type ById } from '../server/byId';

/** For routes about a bill, which tells what somebody takes. */
export function invoicesById({ invoices }: State): ById<Invoice> {
  return { ...byId(invoices, 'sales.invoice_not_found'), isConfidential: true };
}

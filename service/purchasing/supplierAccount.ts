import type { Payable } from '@/features/purchasing/payables/payable';
import type { OpeningBalance } from '@/features/purchasing/supplierAccount/supplierLedger';
import { isIsoDate } from '@/format/dates';

import { accountOf, duesOf } from '../ledger/dues';
import { openingBalance } from '../ledger/ledgerEntry';
import { isAmount } from '../money/amounts';
import { ownRecords } from '../records/ownRecords';
import type { State } from '../records/state';
import { refuse } from '../server/refuse';
import type { User } from '../staff/user';
import type { Supplier } from '../suppliers/supplier';

/** What the business owes each of its suppliers. */
export function payablesOf(state: State, user: User, today: string): Payable[] {
  return ownRecords(state.suppliers, user).map(({ id, name }) => ({
    supplierId: id,
    supplierName: name,
    ...duesOf(accountOf(state.supplierLedger, id), today),
  }));
}

/** An account is opened once, with what was owed on a past day. */
export function enterOpeningBalance(
  { supplierLedger }: State,
  supplier: Supplier,
  { amount, asOf, dueDate }: OpeningBalance,
  today: string,
): void {
  if (!isAmount(amount) || amount === 0) refuse('supplier_ledger.amount_invalid', { field: 'amount' });
  if (!isIsoDate(asOf) || asOf > today) refuse('supplier_ledger.opening_date_future');
  const { id: partyId, name: supplierName } = supplier;
  if (supplierLedger.where({ partyId, type: 'OpeningBalance' }).length > 0) {
    refuse('supplier_ledger.opening_exists', { values: { supplierName } });
  }
  supplierLedger.put(openingBalance(supplier, asOf, amount, dueDate ?? undefined));
}

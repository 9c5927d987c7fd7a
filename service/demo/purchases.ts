import { addDays } from '@/format/days';

import type { Demo } from './demoPharmacy';
import { createRandom, type Random } from './random';
import type { LedgerEntry } from '../money/ledger';
import type { Supplier } from '../suppliers/suppliers';

const PURCHASE_EVERY_DAYS = 9;
const PURCHASES = 12;
const DAYS_LATE = 7;

/** Most suppliers are paid some days late; the last one wants its money first. */
export function demoPurchases({ state, today }: Demo): void {
  const random = createRandom('purchases');
  for (const supplier of state.suppliers.all()) {
    const entries =
      supplier.paymentTermsDays === 0 ? [paidAhead(supplier, today)] : account(supplier, today, random);
    entries.forEach(state.supplierLedger.put);
  }
}

function paidAhead({ id, organizationId }: Supplier, today: string): LedgerEntry {
  return {
    id: `${id}-advance`,
    organizationId,
    branchId: 'kothrud',
    partyId: id,
    type: 'Payment',
    date: addDays(today, -6),
    dueDate: null,
    amount: -12_000,
    reference: null,
    sourceId: `${id}-advance`,
    paymentMethodId: null,
  };
}

function account(
  { id: partyId, organizationId, paymentTermsDays }: Supplier,
  today: string,
  random: Random,
): LedgerEntry[] {
  return Array.from({ length: PURCHASES }, (_, index) => {
    const date = addDays(today, -(index * PURCHASE_EVERY_DAYS + random.between(1, 5)));
    const dueDate = addDays(date, paymentTermsDays);
    const purchase: LedgerEntry = {
      id: `${partyId}-${index}`,
      organizationId,
      branchId: 'kothrud',
      partyId,
      type: 'Purchase',
      date,
      dueDate,
      amount: random.between(4000, 38_000),
      reference: `${partyId.toUpperCase()}/${1400 - index}`,
      sourceId: `${partyId}-${index}`,
      paymentMethodId: null,
    };
    const payment: LedgerEntry = {
      ...purchase,
      id: `${purchase.id}-paid`,
      sourceId: `${purchase.id}-paid`,
      type: 'Payment',
      date: addDays(dueDate, DAYS_LATE),
      dueDate: null,
      amount: -purchase.amount,
    };
    return payment.date < today ? [purchase, payment] : [purchase];
  }).flat();
}

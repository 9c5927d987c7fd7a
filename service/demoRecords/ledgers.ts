/*
 * Builds ledger entries for what customers owe and what suppliers are owed. A debt is a positive
 * entry, and its payment is a copy with the sign turned, so that a paid pair adds up to zero. The
 * results are returned, not stored, and the random draws are made in list order.
 */
import { addDays } from '@/format/days';

import type { Random } from './random';
import type { LedgerEntry } from '../ledger';
import type { Supplier } from '../purchasing/payables';
import { creditEntry } from '../sales/creditEntry';
import type { Invoice } from '../sales/invoice';

/** Most old debts are paid; what is left is on its way, due this week or late. */
export function demoCustomerLedger(
  organizationId: string,
  invoices: Invoice[],
  today: string,
  random: Random,
): LedgerEntry[] {
  // Invoices with nothing on credit leave no entry.
  return invoices
    .filter(({ creditAmount }) => creditAmount > 0)
    .flatMap((invoice) => {
      const sale = creditEntry(organizationId, invoice);
      const payment: LedgerEntry = {
        ...sale,
        id: `${sale.id}-paid`,
        type: 'Collection',
        date: addDays(sale.date, random.between(5, 35)),
        dueDate: null,
        amount: -sale.amount,
      };
      // A payment that would fall after today is left out, whatever the chance says. The draw
      // comes first, so each credit invoice uses up the same calls to random.
      return random.chance(80) && payment.date <= today ? [sale, payment] : [sale];
    });
}

const PURCHASE_EVERY_DAYS = 9;
const PURCHASES = 12;

export function demoSupplierLedger(suppliers: Supplier[], today: string, random: Random): LedgerEntry[] {
  return suppliers.flatMap(({ id: partyId, organizationId, creditDays }) =>
    Array.from({ length: PURCHASES }, (_, index) => {
      // Index 0 is the newest purchase. Index 2 with a draw of 3 lies 2 * 9 + 3 = 21 days back.
      const date = addDays(today, -(index * PURCHASE_EVERY_DAYS + random.between(1, 5)));
      const dueDate = addDays(date, creditDays);
      const purchase: LedgerEntry = {
        id: `${partyId}-${index}`,
        organizationId,
        partyId,
        type: 'Purchase',
        date,
        dueDate,
        amount: random.between(4000, 38_000),
        reference: `${partyId.toUpperCase()}/${1400 - index}`,
      };
      const payment: LedgerEntry = {
        ...purchase,
        id: `${purchase.id}-paid`,
        type: 'SupplierPayment',
        date: dueDate,
        dueDate: null,
        amount: -purchase.amount,
      };
      // With 30 credit days, a purchase 40 days ago fell due 10 days ago and is paid, dated on its
      // due day. One from 35 days ago is 5 days overdue and stays open.
      const isPaid = addDays(dueDate, 7) < today;
      return isPaid ? [purchase, payment] : [purchase];
    }).flat(),
  );
}

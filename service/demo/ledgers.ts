/*
 * Makes the money side of the demo: what customers owe for credit bills and what is owed to
 * suppliers. Each debt is an entry, and a payment is a copy of it with the opposite amount, so a
 * paid pair adds up to zero. Payments that would lie in the future are left out, which keeps those
 * debts open.
 */
import { addDays } from '@/format/days';

import type { Random } from './random';
import type { LedgerEntry } from '../money/ledger';
import type { Supplier } from '../purchasing/payables';
import { creditEntry } from '../sales/creditEntry';
import type { Invoice } from '../sales/invoice';

/** Money that came before there was anything to pay. */
function advance(
  entry: Pick<LedgerEntry, 'organizationId' | 'partyId' | 'type' | 'date' | 'amount'>,
): LedgerEntry {
  // The id holds only the party, so a party can have one advance.
  return { ...entry, id: `${entry.partyId}-advance`, dueDate: null, reference: null };
}

/** Most old debts are paid; what is left is on its way, due this week or late. */
export function demoCustomerLedger(
  organizationId: string,
  invoices: Invoice[],
  today: string,
  random: Random,
): LedgerEntry[] {
  const paidAhead = advance({
    organizationId,
    partyId: 'b-1',
    type: 'Collection',
    date: addDays(today, -2),
    amount: -25_000,
  });
  const onCredit = invoices
    .filter(({ creditAmount }) => creditAmount > 0)
    .flatMap((invoice) => {
      const sale = creditEntry(organizationId, invoice);
      // Party and organization carry over from the sale; the due date goes, as a payment is not
      // due.
      const payment: LedgerEntry = {
        ...sale,
        id: `${sale.id}-paid`,
        type: 'Collection',
        date: addDays(sale.date, random.between(5, 35)),
        dueDate: null,
        amount: -sale.amount,
      };
      // The chance is drawn before the date is compared, so every credit bill uses up the same
      // draws whatever today is.
      return random.chance(80) && payment.date <= today ? [sale, payment] : [sale];
    });
  return [paidAhead, ...onCredit];
}

const PURCHASE_EVERY_DAYS = 9;
const PURCHASES = 12;
const DAYS_LATE = 7;

/** Most suppliers are paid some days late; the last one wants its money first. */
export function demoSupplierLedger(suppliers: Supplier[], today: string, random: Random): LedgerEntry[] {
  return suppliers.flatMap((supplier) => {
    const { id: partyId, organizationId, creditDays } = supplier;
    // A supplier without credit days gets an advance and no purchases.
    if (creditDays === 0) {
      const date = addDays(today, -6);
      return [advance({ organizationId, partyId, type: 'SupplierPayment', date, amount: -12_000 })];
    }
    return Array.from({ length: PURCHASES }, (_, index) => {
      // Index 0 falls 1 to 5 days back and index 1 10 to 14, so purchases never change places.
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
        date: addDays(dueDate, DAYS_LATE),
        dueDate: null,
        amount: -purchase.amount,
      };
      // With 30 credit days, a purchase of 40 days ago was due 10 days ago and paid 3 days ago. A
      // payment falling on today itself is still left out.
      return payment.date < today ? [purchase, payment] : [purchase];
    }).flat();
  });
}

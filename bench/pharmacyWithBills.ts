/*
 * Makes a pharmacy with years of trade out of the small demo one, by copying its latest bills into
 * the past. Each copy gets its own id, number and day, and a copy sold on credit also gets a debt
 * and a later payment in the customer ledger. Bills stay in order of date, the oldest first, with
 * the untouched latest ones at the end.
 */
import { createDemoPharmacy } from '../service/demo/demoPharmacy';
import { BRANCHES, PHARMACY } from '../service/demo/organizations';
import type { LedgerEntry } from '../service/ledger/ledgerEntry';
import type { Rows } from '../service/records/state';
import { creditEntry } from '../service/sales/creditSale';
import type { Invoice } from '../service/sales/salesInvoice';
import { addDays } from '../src/format/dates';

const LATEST = 1000;
const BILLS_A_DAY = 100;
const PAID_AFTER_DAYS = 20;

/**
 * The demo pharmacy with `count` bills in its first branch, a multiple of 1000: copies of the latest thousand
 * make the busy years before.
 */
export async function pharmacyWithBills(count: number, now: number): Promise<Rows> {
  const rows = await createDemoPharmacy(now);
  const latest = rows.invoices.filter(({ branchId }) => branchId === BRANCHES[0].id).slice(-LATEST);
  const firstDay = latest[0]?.invoiceDate ?? '';
  // A count of 3000 gives two copies of the latest thousand, numbered 0 to 1999. Number 0 falls on
  // the newest day, so the list is reversed to begin with the oldest.
  const older = Array.from({ length: count / LATEST - 1 }, () => latest)
    .flat()
    .map((bill, number) => soldBefore(bill, number, firstDay))
    .reverse();
  return {
    ...rows,
    invoices: [...older, ...latest],
    customerLedger: [...older.flatMap(accountEntries), ...rows.customerLedger],
  };
}

function soldBefore(bill: Invoice, number: number, firstDay: string): Invoice {
  // Numbers 0 to 99 fall on the day before `firstDay`, and number 250 three days before it: -1 -
  // 2.
  const invoiceDate = addDays(firstDay, -1 - Math.floor(number / BILLS_A_DAY));
  const createdAt = bill.createdAt.replace(bill.invoiceDate, invoiceDate);
  return { ...bill, id: `old-${number}`, number: `OLD/${number}`, invoiceDate, createdAt };
}

/** What was put on account was paid some weeks later. */
function accountEntries(bill: Invoice): LedgerEntry[] {
  if (bill.creditAmount === 0) return [];
  const debt = creditEntry(PHARMACY, bill);
  const id = `${bill.id}-paid`;
  const date = addDays(bill.invoiceDate, PAID_AFTER_DAYS);
  // The payment is the debt with its sign turned, so the two add up to nothing.
  return [debt, { ...debt, id, sourceId: id, type: 'Collection', date, dueDate: null, amount: -debt.amount }];
}

/*
 * Cancels a few bills of the first branch and takes goods back on up to 60 others. Both groups
 * come from one list of recent bills without showcase products, read before anything changes.
 * Cancelling comes first, because returns are then chosen from the bills still standing. Each
 * return is checked before it is posted, so that the refund paid is the one calculated.
 */
import { RETURN_REASONS, type ReturnReason } from '@/features/sales/returns/salesReturn';
import { dayNumber } from '@/format/dates';

import type { Demo } from './demo';
import { BRANCHES, PHARMACY } from './organizations';
import { createRandom } from './random';
import { SHOWCASE } from './showcase';
import { toRupees } from '../money/amounts';
import { checkReturn } from '../sales/priceReturn';
import { cancelInvoice, type Invoice, type InvoiceLine } from '../sales/salesInvoice';
import { postReturn } from '../sales/salesReturn';

const [KOTHRUD] = BRANCHES;
const DAYS = 90;
const RETURNS = 60;
const MISTAKES = ['Wrong medicine', 'Billed twice', 'Customer changed their mind', 'Wrong customer'];

/** Nothing of the showcase is taken back: the shelves must hold what its names promise. */
const isShown = ({ productName }: InvoiceLine) => (Object.values(SHOWCASE) as string[]).includes(productName);

/** Some bills were mistakes, and some medicines came back; of one bill all of them. */
export function demoSalesReturns(demo: Demo): void {
  const random = createRandom('returns');
  const daysAgo = ({ invoiceDate }: Invoice) => (dayNumber(demo.today) ?? 0) - (dayNumber(invoiceDate) ?? 0);
  const bills = demo.state.invoices
    .where({ branchId: KOTHRUD.id })
    .filter((invoice) => daysAgo(invoice) < DAYS && !invoice.lines.some(isShown));

  // Only bills without a customer are cancelled.
  const mistakes = bills.filter(({ customerId }) => customerId === null);
  const ofToday = mistakes.findLast((invoice) => daysAgo(invoice) === 0);
  // One pick per reason, plus the latest such bill of today if there is one. A bill can be picked
  // twice, so the Set below cancels it once.
  const cancelled = [...MISTAKES.map(() => random.pick(mistakes)), ...(ofToday ? [ofToday] : [])];
  new Set(cancelled).forEach((invoice) =>
    cancelInvoice(demo.past(daysAgo(invoice)), KOTHRUD, invoice, random.pick(MISTAKES)),
  );

  // Today's bills are left out because a return happens the day after the sale, which would be
  // tomorrow.
  const standing = bills.filter((invoice) => !cancelled.includes(invoice) && daysAgo(invoice) > 0);
  // Spreads the returns evenly over the list: with 300 bills the step is 5, taking bills 0, 5, 10
  // and so on up to 295.
  const step = standing.length / RETURNS;
  for (let index = 0; index < RETURNS; index++) {
    const invoice = standing[Math.floor(index * step)];
    const reason = RETURN_REASONS[index % RETURN_REASONS.length] ?? 'Other';
    if (invoice) bringBack(demo, invoice, reason, daysAgo(invoice) - 1, index === 0);
  }
}

/**
 * Takes back either the whole bill or half of its first line, rounded up: of 15 units 8 come back.
 * Damaged goods don't return to stock. Without the cashier in the state it does nothing.
 */
function bringBack(
  { state, past }: Demo,
  invoice: Invoice,
  reason: ReturnReason,
  daysAgo: number,
  isAll: boolean,
): void {
  const cashier = state.users.get('cashier');
  if (!cashier) return;
  const service = past(daysAgo, '17:40');
  const request = {
    invoiceId: invoice.id,
    lines: invoice.lines.slice(0, isAll ? undefined : 1).map(({ lineNumber, baseUnits }) => ({
      invoiceLineNumber: lineNumber,
      units: isAll ? baseUnits : Math.ceil(baseUnits / 2),
      restock: reason !== 'Damaged',
    })),
  };
  const refund = toRupees(checkReturn(service, KOTHRUD, invoice, request).money);
  // What was bought on credit is refunded as credit, the rest in cash, however it was paid.
  const paymentMethodId = `${PHARMACY}-${invoice.creditAmount > 0 ? 'credit' : 'cash'}`;
  postReturn(service, cashier, KOTHRUD, invoice, {
    ...request,
    reason,
    notes: reason === 'Other' ? 'Doctor stopped the treatment' : null,
    refunds: refund > 0 ? [{ paymentMethodId, amount: refund, reference: null, tendered: null }] : [],
    expectedRefund: refund,
  });
}

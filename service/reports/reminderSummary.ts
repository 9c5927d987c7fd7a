import type { ReportRange } from '@/features/reports/periods/reportPeriod';
import type { ReminderSummary, WonBackSale } from '@/features/reports/reminders/reminderSummary';
import { addDays, todayIst } from '@/format/dates';

import { keptFor } from './salesDay';
import type { Reminder } from '../customers/refill';
import { sumInPaise, toRupees } from '../money/amounts';
import type { State } from '../records/state';
import { isKept } from '../sales/salesInvoice';
import { contentsOfProduct } from '../substitutes/composition';

/** Who buys a medicine later than this after being reminded of it would have come anyway. */
const WORKS_DAYS = 7;

interface WonBack extends WonBackSale {
  kind: Reminder['kind'];
  customerId: string;
}

/** What came of the reminders that a branch has sent its customers. */
export function reminderSummary(state: State, branchId: string, { from, to }: ReportRange): ReminderSummary {
  const sent = state.reminders.where({ branchId }).filter(({ sentAt }) => {
    const day = todayIst(sentAt);
    return day >= from && day <= to;
  });
  const bills = new Map<string, WonBack>();
  for (const reminder of sent) {
    const sale = wonBackSale(state, reminder);
    // A customer reminded twice still brought only one bill.
    if (sale && !bills.has(sale.invoiceId)) bills.set(sale.invoiceId, sale);
  }
  const wonBack = [...bills.values()];
  const count = (kind?: Reminder['kind']) => {
    const isCounted = (row: { kind: Reminder['kind'] }) => kind === undefined || row.kind === kind;
    const sales = wonBack.filter(isCounted);
    return {
      messages: sent.filter(isCounted).length,
      customersBack: new Set(sales.map(({ customerId }) => customerId)).size,
      sales: toRupees(sumInPaise(sales.map(({ payable }) => payable))),
    };
  };
  return {
    total: count(),
    refill: count('Refill'),
    stopped: count('Stopped'),
    wonBack: wonBack.map(({ kind: _kind, customerId: _customerId, ...sale }) => sale),
  };
}

/** The first bill of the reminded customer, within those days, that has one of the medicines on it. */
function wonBackSale(
  state: State,
  { kind, branchId, customerId, productIds, sentAt }: Reminder,
): WonBack | undefined {
  const sentOn = todayIst(sentAt);
  const medicineOf = (productId: string) => {
    const product = state.products.get(productId);
    return (product && contentsOfProduct(state, product)) ?? productId;
  };
  // Who buys the same from another maker has come back, too.
  const reminded = new Map(productIds.map((productId) => [medicineOf(productId), productId]));
  for (let ahead = 0; ahead <= WORKS_DAYS; ahead += 1) {
    for (const bill of state.invoices.where({ branchId, invoiceDate: addDays(sentOn, ahead) })) {
      if (bill.customerId !== customerId || bill.status !== 'Posted' || bill.createdAt < sentAt) continue;
      const line = bill.lines.filter(isKept).find(({ productId }) => reminded.has(medicineOf(productId)));
      if (!line) continue;
      const product = state.products.get(reminded.get(medicineOf(line.productId)) ?? '');
      return {
        kind,
        customerId,
        invoiceId: bill.id,
        customerName: bill.customerName ?? '',
        productName: product?.name ?? line.productName,
        sentOn,
        boughtOn: bill.invoiceDate,
        invoiceNumber: bill.number,
        payable: keptFor(state, bill),
      };
    }
  }
  return undefined;
}

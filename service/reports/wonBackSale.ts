import type { WonBackSale } from '@/features/reports/reminders/reminderSummary';
import { todayIst } from '@/format/dates';
import { addDays } from '@/format/days';

import type { Reminder } from '../customers/sentReminder';
import type { State } from '../records/state';
import { isKept } from '../sales/invoice';

/** Who buys a medicine later than this after being reminded of it would have come anyway. */
const WORKS_DAYS = 7;

export interface WonBack extends WonBackSale {
  kind: Reminder['kind'];
  customerId: string;
}

/** The first bill of the reminded customer, within a week, that has one of the medicines on it. */
export function wonBackSale(
  state: State,
  { kind, branchId, customerId, productIds, sentAt }: Reminder,
): WonBack | undefined {
  const sentOn = todayIst(sentAt);
  for (let ahead = 0; ahead <= WORKS_DAYS; ahead += 1) {
    for (const bill of state.invoices.where({ branchId, invoiceDate: addDays(sentOn, ahead) })) {
      if (bill.customerId !== customerId || bill.status !== 'Posted' || bill.createdAt < sentAt) continue;
      const line = bill.lines.filter(isKept).find(({ productId }) => productIds.includes(productId));
      if (!line) continue;
      return {
        kind,
        customerId,
        invoiceId: bill.id,
        customerName: bill.customerName ?? '',
        productName: line.productName,
        sentOn,
        boughtOn: bill.invoiceDate,
        invoiceNumber: bill.number,
        payable: bill.payable,
      };
    }
  }
  return undefined;
}

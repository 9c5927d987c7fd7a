import { dayNumber } from '@/format/dates';

import { toPaise } from '../money/amounts';
import type { State } from '../records/state';
import { daysOf } from '../reports/reportPeriod';
import { returnsOn } from '../reports/salesDay';
import type { Invoice } from '../sales/salesInvoice';

/** How a customer bought at a branch. */
export interface Buyer {
  customerId: string;
  /** The day numbers of the visits, the first one first. */
  days: number[];
  /** What was bought, less what was given back. */
  paise: number;
}

/** Everybody who bought at a branch in a period, the highest value first. */
export function buyersAt(state: State, branchId: string, from: string, to: string) {
  const buyers = new Map<string, Buyer>();
  let walkInInvoices = 0;
  for (const date of daysOf({ from, to })) {
    const { walkIns, spent } = state.invoices.digest({ branchId, invoiceDate: date }, spentOn);
    walkInInvoices += walkIns;
    for (const [customerId, paise] of spent) {
      const buyer = buyers.get(customerId) ?? { customerId, days: [], paise: 0 };
      buyer.days.push(dayNumber(date) ?? 0);
      buyer.paise += paise;
      buyers.set(customerId, buyer);
    }
    for (const { invoiceId, refund } of returnsOn(state, branchId, date)) {
      const buyer = buyers.get(state.invoices.get(invoiceId)?.customerId ?? '');
      if (buyer) buyer.paise -= toPaise(refund);
    }
  }
  return { walkInInvoices, buyers: [...buyers.values()].sort((a, b) => b.paise - a.paise) };
}

/** What each customer spent on a day, and how many bills were made out to nobody. */
function spentOn(bills: Invoice[]) {
  const spent = new Map<string, number>();
  let walkIns = 0;
  for (const { customerId, status, payable } of bills) {
    if (status !== 'Posted') continue;
    if (customerId) spent.set(customerId, (spent.get(customerId) ?? 0) + toPaise(payable));
    else walkIns += 1;
  }
  return { walkIns, spent };
}

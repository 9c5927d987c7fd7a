/*
 * Undoes a bill on the day it was written. reversalOf only computes: it splits what is still due
 * into credit, points and money, in that order, and lists the goods to put back. cancelInvoice
 * does its own checks before the first write, then books the ledger entry, the points, the open
 * deliveries, the bill and the stock. The money part of the reversal isn't booked here.
 */
import { isOpen } from '@/features/sales/deliveries/homeDelivery';
import { formatBusinessDate, todayIst } from '@/format/dates';

import { creditTakenBack } from './creditSale';
import { bookPoints, duePoints } from './loyaltyPoints';
import { isKept, type Invoice } from './salesInvoice';
import type { SalesReturn } from './salesReturn';
import { sumInPaise, toPaise, toRupees } from '../money/amounts';
import { announce } from '../notifications/announce';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';
import { bookStock, type StockLine } from '../stock/bookStock';
import { placeToReturnTo } from '../stock/location';
import { exactQuantity } from '../stock/quantity';

type CancelledBill = Pick<Invoice, 'payable' | 'creditAmount' | 'payments' | 'pointsSpent'> & {
  lines: Pick<Invoice['lines'][number], 'batchId' | 'locationId' | 'baseUnits' | 'returnedUnits'>[];
};

/**
 * What a cancelled bill reverses: the goods that haven't come back yet, the credit that is still there for them, the
 * points and the money that the cashier gives back. Both amounts are in rupees.
 */
export function reversalOf(
  bill: CancelledBill,
  returns: readonly Pick<SalesReturn, 'refund' | 'creditedToAccount'>[],
): { stock: StockLine[]; credit: number; points: number; money: number } {
  const { payable, creditAmount, lines } = bill;
  // Amounts are in paise until the return. Take a bill of 1000 rupees, 600 of it on credit, with
  // an earlier refund of 300 of which 200 was credited: 700 is due, 400 of that is credit, and 300
  // is left for points and money.
  const due = toPaise(payable) - sumInPaise(returns.map(({ refund }) => refund));
  const creditedBack = sumInPaise(returns.map(({ creditedToAccount }) => creditedToAccount));
  // Capped at what is due: had 500 of that bill gone back in cash alone, 500 of the 600 would be
  // taken off, not more.
  const credit = Math.max(0, Math.min(toPaise(creditAmount) - creditedBack, due));
  const { points, worth } = duePoints(bill, due - credit);
  return {
    stock: lines
      .map(({ batchId, locationId, baseUnits, returnedUnits }) => ({
        batchId,
        locationId,
        units: exactQuantity(baseUnits - returnedUnits),
      }))
      .filter(({ units }) => units > 0),
    credit: toRupees(credit),
    points,
    money: toRupees(due - credit - worth),
  };
}

/** Takes a bill back on its own day. Its number stays used, and what was paid is the cashier's to give back. */
export function cancelInvoice(service: Service, branch: Branch, invoice: Invoice, reason: string): Invoice {
  const { state, now } = service;
  const { id, number, invoiceDate, customerId } = invoice;
  const today = todayIst(now());
  if (invoice.status === 'Cancelled') refuse('sales.already_cancelled', { values: { number } });
  if (invoiceDate !== today) {
    refuse('sales.cancel_too_late', { values: { number, invoiceDate: formatBusinessDate(invoiceDate) } });
  }

  if (!invoice.lines.some(isKept)) refuse('sales.cancel_returned', { values: { number } });

  const { stock, credit, points } = reversalOf(invoice, state.salesReturns.where({ invoiceId: id }));
  if (credit > 0) {
    // The amount is negative because it takes credit back.
    const entry = { type: 'SaleCancelled', date: today, amount: -credit, reference: number } as const;
    state.customerLedger.put(
      creditTakenBack(branch.organizationId, invoice, { ...entry, id: `${id}-cancelled` }),
    );
  }
  // Points given back and points taken away go in as one change, and none are booked without a
  // customer on record.
  const customer = state.customers.get(customerId ?? '');
  const earned = invoice.loyaltyPoints + invoice.pointsSpent;
  if (customer) bookPoints(state, customer, points - earned);
  for (const delivery of state.deliveries.where({ invoiceId: id }).filter(isOpen)) {
    state.deliveries.put({ ...delivery, status: 'Cancelled', version: delivery.version + 1 });
  }

  const cancelled = state.invoices.put({ ...invoice, status: 'Cancelled', cancelReason: reason });
  announce(service, { type: 'invoice.cancelled', branchId: branch.id, payload: {} });
  // Goods may go to another location than they were sold from; placeToReturnTo picks it.
  bookStock(
    service,
    stock.map((line) => ({ ...line, locationId: placeToReturnTo(state, line.locationId).id })),
  );
  return cancelled;
}

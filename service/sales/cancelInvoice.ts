import { isOpen } from '@/features/sales/deliveries/homeDelivery';
import { formatBusinessDate, todayIst } from '@/format/dates';

import { creditTakenBack } from './creditSale';
import type { Invoice } from './invoice';
import { bookPoints, pointsOnCancelling } from './loyaltyPoints';
import type { SalesReturn } from './salesReturn';
import { sumInPaise, toPaise, toRupees } from '../money/amounts';
import { announce } from '../notifications/announce';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';
import { settingsOf } from '../setup/settings';
import { bookStock, type StockLine } from '../stock/bookStock';
import { exactQuantity } from '../stock/exactQuantity';
import { placeToReturnTo } from '../stock/location';

type CancelledBill = Pick<Invoice, 'payable' | 'creditAmount'> & {
  lines: Pick<Invoice['lines'][number], 'batchId' | 'locationId' | 'baseUnits' | 'returnedUnits'>[];
};

/**
 * What a cancelled bill reverses: the goods that haven't come back yet, the credit that is still there for them, and
 * the money that the cashier gives back. Both amounts are in rupees.
 */
export function reversalOf(
  { payable, creditAmount, lines }: CancelledBill,
  returns: readonly Pick<SalesReturn, 'refund' | 'creditedToAccount'>[],
): { stock: StockLine[]; credit: number; money: number } {
  const due = toPaise(payable) - sumInPaise(returns.map(({ refund }) => refund));
  const creditedBack = sumInPaise(returns.map(({ creditedToAccount }) => creditedToAccount));
  const credit = Math.max(0, Math.min(toPaise(creditAmount) - creditedBack, due));
  return {
    stock: lines
      .map(({ batchId, locationId, baseUnits, returnedUnits }) => ({
        batchId,
        locationId,
        units: exactQuantity(baseUnits - returnedUnits),
      }))
      .filter(({ units }) => units > 0),
    credit: toRupees(credit),
    money: toRupees(due - credit),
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

  const { stock, credit, money } = reversalOf(invoice, state.salesReturns.where({ invoiceId: id }));
  if (credit > 0) {
    const entry = { type: 'SaleCancelled', date: today, amount: -credit, reference: number } as const;
    state.customerLedger.put(
      creditTakenBack(branch.organizationId, invoice, { ...entry, id: `${id}-cancelled` }),
    );
  }
  const customer = state.customers.get(customerId ?? '');
  const settings = settingsOf(state, branch.organizationId);
  if (customer) bookPoints(state, customer, pointsOnCancelling(invoice, money, settings));
  for (const delivery of state.deliveries.where({ invoiceId: id }).filter(isOpen)) {
    state.deliveries.put({ ...delivery, status: 'Cancelled', version: delivery.version + 1 });
  }

  const cancelled = state.invoices.put({ ...invoice, status: 'Cancelled', cancelReason: reason });
  announce(service, { type: 'invoice.cancelled', branchId: branch.id, payload: {} });
  bookStock(
    service,
    stock.map((line) => ({ ...line, locationId: placeToReturnTo(state, line.locationId).id })),
  );
  return cancelled;
}

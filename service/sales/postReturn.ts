/*
 * Checks a request to bring goods back, stores the credit note and carries its effects to the
 * records around it. The reason, the expected refund and the way the refund is paid are checked
 * before the first record is written. The refund and the worth of the lines are worked out in
 * paise and stored in rupees. The stored note then feeds the later steps: its refund decides the
 * points, and its id and number go into the ledger entry. The returned parts drive the tax sums,
 * the bill's returned units and the stock.
 */
import { randomUUID } from 'node:crypto';

import { isReturnReason, needsNotes } from '@/features/sales/returns/returnReasons';
import type { SalesReturnRequest } from '@/features/sales/returns/returnRequest';
import { todayIst } from '@/format/dates';
import { optional } from '@/format/typed';

import { creditTakenBack } from './creditSale';
import { bookPoints, pointsTakenBack } from './loyaltyPoints';
import type { ReturnPrice } from './priceReturn';
import type { Invoice } from './salesInvoice';
import { checkRefunds, checkReturn, type Returned, type SalesReturn } from './salesReturn';
import { paiseText, toPaise, toRupees } from '../money/amounts';
import { announce } from '../notifications/announce';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';
import { nextDocumentNumber } from '../setup/numbering';
import type { User } from '../staff/user';
import { bookStock } from '../stock/bookStock';
import { placeToReturnTo } from '../stock/location';
import { exactQuantity } from '../stock/quantity';
import { gstOfPart, type Taxes } from '../tax/gstAmounts';

/** Takes goods back: there is a credit note, the money is given, and the bill, the shelf and the account know. */
export function postReturn(
  service: Service,
  user: User,
  branch: Branch,
  invoice: Invoice,
  request: SalesReturnRequest,
): SalesReturn {
  const { state, now } = service;
  const { reason, expectedRefund } = request;
  const notes = optional(request.notes);
  if (!isReturnReason(reason)) refuse('sales_return.reason_invalid');
  if (needsNotes(reason) && !notes) refuse('sales_return.notes_required');
  const { parts, refund, roundOff } = checkReturn(service, branch, invoice, request);
  // The refund is worked out afresh here, so a figure the caller saw earlier may no longer hold.
  // Both sides are compared in whole paise: an expected 10.50 is 1050 and is refused when the
  // refund is now 1100.
  if (toPaise(expectedRefund) !== refund) {
    const values = { refund: paiseText(refund), expectedRefund: paiseText(toPaise(expectedRefund)) };
    refuse('sales_return.refund_changed', { values });
  }
  const { refunds, credited } = checkRefunds(service, user, invoice, request.refunds, refund);

  const today = todayIst(now());
  // Read before the new note is stored, which would otherwise count as an earlier return of its
  // own bill.
  const earlier = state.salesReturns.where({ invoiceId: invoice.id });
  const note = state.salesReturns.put({
    id: randomUUID(),
    branchId: branch.id,
    number: nextDocumentNumber(state, 'CN', branch, today),
    returnDate: today,
    createdAt: new Date(now()).toISOString(),
    createdByName: user.displayName,
    invoiceId: invoice.id,
    invoiceNumber: invoice.number,
    reason,
    notes,
    supplyType: invoice.supplyType,
    ...taxesOf(parts, invoice.supplyType === 'InterState'),
    roundOff: toRupees(roundOff),
    refund: toRupees(refund),
    creditedToAccount: credited,
    refunds,
    lines: parts.map(({ line, units, restock, net, netBefore }, index) => ({
      lineNumber: index + 1,
      invoiceLineNumber: line.lineNumber,
      productId: line.productId,
      productName: line.productName,
      hsnCode: line.hsnCode,
      batchNumber: line.batchNumber,
      expiryDate: line.expiryDate,
      ratePercent: line.ratePercent,
      units,
      net: toRupees(net),
      netBefore: toRupees(netBefore),
      unitsBefore: line.returnedUnits,
      restock,
    })),
  });
  const points = pointsTakenBack(invoice, earlier, note.refund);
  const customer = state.customers.get(invoice.customerId ?? '');
  if (customer) bookPoints(state, customer, -points);
  // Keyed by line number, where a second part for the same line would replace the first, so this
  // needs parts that name a line once.
  const unitsBack = new Map(parts.map(({ line, units }) => [line.lineNumber, units]));
  // The bill keeps the running state that the next return starts from: a line of 10 units with 5
  // back already goes from 5 to 10 when the other half comes. Lines that aren't in this return add
  // 0. The note's unitsBefore was taken before this change and still says 5.
  state.invoices.change(invoice.id, {
    loyaltyPoints: invoice.loyaltyPoints - points,
    lines: invoice.lines.map((line) => ({
      ...line,
      returnedUnits: exactQuantity(line.returnedUnits + (unitsBack.get(line.lineNumber) ?? 0)),
    })),
  });
  // The amount is negative because it lowers what the customer owes, and the entry carries the
  // note's own id and number.
  if (credited > 0) {
    const { id, number: reference } = note;
    const entry = { id, type: 'CreditNote', date: today, amount: -credited, reference } as const;
    state.customerLedger.put(creditTakenBack(branch.organizationId, invoice, entry));
  }
  // What shows the day's sales follows its bills, and a credit note changes them too.
  announce(service, { type: 'invoice.posted', branchId: branch.id, payload: {} });
  // Units are positive here, where a sale books them as negative. Parts that aren't to be
  // restocked are still refunded and counted on the bill, but they add nothing to the stock.
  bookStock(
    service,
    parts
      .filter(({ restock }) => restock)
      .map(({ line: { batchId, locationId }, units }) => ({
        batchId,
        locationId: placeToReturnTo(state, locationId).id,
        units,
      })),
  );
  return note;
}

/**
 * Works out the tax part by part, since lines can have different rates, and adds the results up
 * before the one conversion to rupees. The worth of earlier returns goes in beside the worth of
 * this one.
 */
function taxesOf(parts: ReturnPrice<Returned>['parts'], isInterState: boolean) {
  const taxes = parts.map(({ line, net, netBefore }) =>
    gstOfPart(net, netBefore, line.ratePercent, isInterState),
  );
  const sum = (name: keyof Taxes) => toRupees(taxes.reduce((total, tax) => total + tax[name], 0));
  return {
    taxableTotal: sum('taxable'),
    cgstTotal: sum('cgst'),
    sgstTotal: sum('sgst'),
    igstTotal: sum('igst'),
  };
}

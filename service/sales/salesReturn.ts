/*
 * Takes goods back against a posted bill and stores the credit note for them. `postReturn` has the
 * return priced by `checkReturn` and the way the money goes back checked by `checkRefunds`, and
 * only then writes the note, the customer's points, the corrected bill, the account and the stock.
 * The bill's `returnedUnits` and `loyaltyPoints` are the state that later returns and a
 * cancellation build on. Sums are compared in paise and stored in rupees.
 */
import { randomUUID } from 'node:crypto';

import type { CreditNote, CreditNoteSummary, ReturnedLine } from '@/features/sales/creditNotes/creditNote';
import {
  isReturnReason,
  needsNotes,
  refundMethods,
  type ReturnRefund,
  type SalesReturnRequest,
} from '@/features/sales/returns/salesReturn';
import { todayIst } from '@/format/dates';
import type { Rupees, Paise } from '@/format/money';
import { optional } from '@/format/typed';

import { creditTakenBack } from './creditSale';
import { cancelDeliveries, collectLess } from './homeDelivery';
import { bookPoints, pointsTakenBack } from './loyaltyPoints';
import { checkReturn, type ReturnedPart, type ReturnPrice } from './priceReturn';
import { isKept, type Invoice, type InvoiceLine } from './salesInvoice';
import { isAmount, paiseText, sumInPaise, toPaise, toRupees } from '../money/amounts';
import { announce } from '../notifications/announce';
import { ownRecords } from '../records/records';
import type { State } from '../records/state';
import { fieldMessage, refuse } from '../server/refuse';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';
import { nextDocumentNumber } from '../setup/numbering';
import type { User } from '../staff/user';
import { bookStock } from '../stock/bookStock';
import { placeToReturnTo } from '../stock/location';
import { exactQuantity } from '../stock/quantity';
import { gstOfPart, type Taxes } from '../tax/gstAmounts';

/** A credit note, as it was on its day. */
export interface SalesReturn
  extends
    CreditNote,
    Pick<
      Invoice,
      | 'branchId'
      | 'createdAt'
      | 'createdByName'
      | 'supplyType'
      | 'taxableTotal'
      | 'cgstTotal'
      | 'sgstTotal'
      | 'igstTotal'
      | 'roundOff'
    > {
  invoiceId: string;
  lines: (ReturnedLine &
    Pick<InvoiceLine, 'productId' | 'hsnCode' | 'expiryDate' | 'ratePercent'> & {
      /** The line of the bill, and what had come back of it before; older credit notes don't say it. */
      invoiceLineNumber?: number;
      netBefore?: Rupees;
      unitsBefore?: number;
    })[];
}

/** For one return. */
const MOST_REFUNDS = 10;

/** Checks how so much money goes back; `credited` is what goes to the customer's account. */
function checkRefunds(
  { state }: Service,
  user: User,
  invoice: Invoice,
  given: ReturnRefund[],
  money: Paise,
): Pick<SalesReturn, 'refunds'> & { credited: Rupees } {
  // The type promises an array, but the value comes from a request, and `map` below would fail on
  // anything else.
  if (!Array.isArray(given)) refuse('sales_return.refund_invalid');
  if (given.length > MOST_REFUNDS) {
    refuse('validation_failed', { errors: { refunds: [fieldMessage('atMost10Refunds')] } });
  }
  // Two lists serve two refusals: an id that isn't among `methods` is unknown, while one that is
  // there but not in `offered` can't be used for this bill. `includes` compares objects, so
  // `refundMethods` has to return the very records it was given.
  const methods = ownRecords(state.paymentMethods, user);
  const offered = refundMethods(invoice, methods);
  const refunds = given.map(({ paymentMethodId, amount, ...payment }) => {
    const method = methods.find(({ id }) => id === paymentMethodId) ?? refuse('payment_method.not_found');
    const { kind, name: methodName, requiresReference } = method;
    // A reference is kept only where the method asks for one; otherwise it is dropped, even when
    // it was sent.
    const reference = requiresReference ? optional(payment.reference) : null;
    // Points can't be chosen as a refund: `postReturn` adds that share itself through
    // `pointsBack`, and it would otherwise be counted twice.
    if (!isAmount(amount) || amount <= 0 || kind === 'Points') refuse('sales_return.refund_invalid');
    if (kind === 'Credit' && !invoice.customerId) refuse('sales_return.credit_needs_customer');
    if (!offered.includes(method)) refuse('sales_return.payment_method_inactive', { values: { methodName } });
    if (requiresReference && !reference) {
      refuse('sales_return.refund_reference_required', { values: { methodName } });
    }
    return { kind, methodName, amount, reference };
  });
  const sum = sumInPaise(refunds.map(({ amount }) => amount));
  if (sum !== money) {
    refuse('sales_return.refund_mismatch', { values: { sum: paiseText(sum), refund: paiseText(money) } });
  }
  // Credit leaves the list of refunds and becomes one sum. With 60 in cash and 40 on account,
  // `refunds` holds the 60 and `credited` is 40.
  const toAccount = refunds.filter(({ kind }) => kind === 'Credit');
  return {
    refunds: refunds.filter(({ kind }) => kind !== 'Credit'),
    credited: toRupees(sumInPaise(toAccount.map(({ amount }) => amount))),
  };
}

/** How what was paid with points stands on the credit note. */
function pointsBack({ payments }: Invoice, asPoints: Paise): SalesReturn['refunds'] {
  // The name of the method comes from the bill's own payment, so the note shows it as it was
  // called on that day.
  const paid = payments.find(({ kind }) => kind === 'Points');
  if (!paid || asPoints === 0) return [];
  return [{ kind: 'Points', methodName: paid.methodName, amount: toRupees(asPoints), reference: null }];
}

/**
 * Takes goods back against a bill: makes the credit note, and corrects the bill, the stock and the customer's
 * account.
 */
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
  // Every check up to `checkRefunds` comes before the first `put`, so a return refused by them
  // leaves no note and no changed bill.
  const { parts, refund, roundOff, asPoints, points, money } = checkReturn(service, branch, invoice, request);
  // The cashier's screen must agree with `money`, the sum that the refunds have to make up, and
  // not with `refund`, which is stored on the note.
  if (toPaise(expectedRefund) !== money) {
    const values = { refund: paiseText(money), expectedRefund: paiseText(toPaise(expectedRefund)) };
    refuse('sales_return.refund_changed', { values });
  }
  const { refunds, credited } = checkRefunds(service, user, invoice, request.refunds, money);

  const today = todayIst(now());
  // Has to run before the new note is stored, since the query would otherwise count this return
  // among the earlier ones.
  const unearned = pointsTakenBack(invoice, state.salesReturns.where({ invoiceId: invoice.id }), money);
  // `invoice` is still the bill as it was before this return, and `unitsBefore` relies on that. If
  // 10 units had come back and 5 come now, the note says 10 before and 5 units, and the bill goes
  // to 15 afterwards.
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
    refunds: [...pointsBack(invoice, asPoints), ...refunds],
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
  const customer = state.customers.get(invoice.customerId ?? '');
  // One booking for both directions: with 3 points given back and 1 earned point taken away, the
  // customer gets 2 more. A bill without a known customer books none.
  if (customer) bookPoints(state, customer, points - unearned);
  // Keeps one number of units per line of the bill, so it relies on `parts` holding each line at
  // most once.
  const unitsBack = new Map(parts.map(({ line, units }) => [line.lineNumber, units]));
  // The bill loses the points taken back here because `cancelInvoice` later takes back what the
  // bill still shows: of 5 earned points, 2 go now and 3 on cancelling. Lines that aren't in the
  // return add 0 and keep their count.
  const { lines: left } = state.invoices.put({
    ...invoice,
    loyaltyPoints: invoice.loyaltyPoints - unearned,
    lines: invoice.lines.map((line) => ({
      ...line,
      returnedUnits: exactQuantity(line.returnedUnits + (unitsBack.get(line.lineNumber) ?? 0)),
    })),
  });
  // Looks at the lines just stored, with this return counted in. A delivery is called off only
  // when no line has anything left with the customer.
  if (!left.some(isKept)) cancelDeliveries(state, invoice.id);
  if (credited > 0) {
    collectLess(state, invoice.id, credited);
    const { id, number: reference } = note;
    // Negative, because it lowers what the customer owes: with a balance of 80, a credit of 30
    // leaves 50. The entry shares the id of its credit note.
    const entry = { id, type: 'CreditNote', date: today, amount: -credited, reference } as const;
    state.customerLedger.put(creditTakenBack(branch.organizationId, invoice, entry));
  }
  // Screens with the day's sales wait for this event, and a credit note changes them too.
  announce(service, { type: 'invoice.posted', branchId: branch.id, payload: {} });
  // Goods that aren't to be restocked still count as returned on the bill, but they don't enter
  // the stock.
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
 * Works out the GST part by part, since each line has its own rate, and passes on what had already
 * come back of the line.
 */
function taxesOf(parts: ReturnPrice<ReturnedPart>['parts'], isInterState: boolean) {
  const taxes = parts.map(({ line, net, netBefore }) =>
    gstOfPart(net, netBefore, line.ratePercent, isInterState),
  );
  // Adds up in paise and converts once at the end, so the total gathers no floating-point errors
  // from rupee amounts.
  const sum = (name: keyof Taxes) => toRupees(taxes.reduce((total, tax) => total + tax[name], 0));
  return {
    taxableTotal: sum('taxable'),
    cgstTotal: sum('cgst'),
    sgstTotal: sum('sgst'),
    igstTotal: sum('igst'),
  };
}

/** The credit notes of some branches, the latest first; only those of one bill when it is named. */
export function returnsAt(state: State, branches: Branch[], invoiceId?: string): SalesReturn[] {
  // Without an `invoiceId` the spread adds nothing, so the query filters by branch alone.
  return branches
    .flatMap(({ id: branchId }) => state.salesReturns.where({ branchId, ...(invoiceId && { invoiceId }) }))
    .reverse();
}

/** What a list tells of a credit note. */
export function returnSummary(note: SalesReturn): CreditNoteSummary {
  const { id, number, invoiceNumber, returnDate, refund, reason } = note;
  return { id, number, invoiceNumber, returnDate, refund, reason };
}

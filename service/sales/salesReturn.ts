import type { ReturnedLine, CreditNote } from '@/features/sales/creditNotes/creditNote';
import type {
  ReturnLineRequest,
  ReturnQuoteRequest,
  ReturnRefund,
} from '@/features/sales/returns/returnRequest';
import { formatQuantity } from '@/format/money';
import { optional } from '@/format/typed';

import { priceReturn, type ReturnPrice } from './priceReturn';
import type { Invoice, InvoiceLine } from './salesInvoice';
import { isAmount, paiseText, sumInPaise, toRupees } from '../money/amounts';
import { ownRecord } from '../records/records';
import { fieldMessage, refuse } from '../server/refuse';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';
import { settingsOf } from '../setup/settings';
import type { User } from '../staff/user';
import { exactQuantity, isQuantity } from '../stock/quantity';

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
      netBefore?: number;
      unitsBefore?: number;
    })[];
}

/** What comes back of a line of the bill. */
export interface Returned {
  line: InvoiceLine;
  units: number;
  restock: boolean;
}

const MAX_LINES = 300;

/** What comes back, if it can, and what it is worth now. */
export function checkReturn(
  { state }: Service,
  { organizationId }: Branch,
  invoice: Invoice,
  { lines }: ReturnQuoteRequest,
): ReturnPrice<Returned> {
  if (invoice.status === 'Cancelled') {
    refuse('sales_return.invoice_cancelled', { values: { invoiceNumber: invoice.number } });
  }
  if (!Array.isArray(lines) || lines.length === 0 || lines.length > MAX_LINES) {
    refuse('sales_return.lines_invalid', { values: { maxLines: MAX_LINES } });
  }
  if (new Set(lines.map((line) => line.invoiceLineNumber)).size < lines.length) {
    refuse('sales_return.duplicate_line');
  }
  const returned = lines.map((line) => checkLine(line, invoice));
  const earlier = sumInPaise(state.salesReturns.where({ invoiceId: invoice.id }).map(({ refund }) => refund));
  const { invoiceRounding } = settingsOf(state, organizationId);
  return priceReturn(invoice, returned, earlier, invoiceRounding);
}

function checkLine({ invoiceLineNumber, units, restock }: ReturnLineRequest, invoice: Invoice): Returned {
  const { number, lines } = invoice;
  const line =
    lines.find(({ lineNumber }) => lineNumber === invoiceLineNumber) ??
    refuse('sales_return.line_not_found', { values: { number, lineNumber: invoiceLineNumber } });
  const { lineNumber, baseUnits, returnedUnits } = line;
  if (!isQuantity(units) || units <= 0) {
    refuse('sales_return.quantity_invalid', { values: { lineNumber } });
  }
  const left = exactQuantity(baseUnits - returnedUnits);
  if (units > left) {
    const values = { lineNumber, left: formatQuantity(left), baseUnits: formatQuantity(baseUnits) };
    refuse('sales_return.exceeds_sold', { values });
  }
  return { line, units, restock: restock !== false };
}

const MAX_REFUNDS = 10;

/** Checks how the money goes back; `credited` is what goes to the customer's account, in rupees. */
export function checkRefunds(
  { state }: Service,
  user: User,
  { customerId }: Invoice,
  given: ReturnRefund[],
  refund: number,
): Pick<SalesReturn, 'refunds'> & { credited: number } {
  if (!Array.isArray(given)) refuse('sales_return.refund_invalid');
  if (given.length > MAX_REFUNDS) {
    refuse('validation_failed', { errors: { refunds: [fieldMessage('atMost10Refunds')] } });
  }
  const refunds = given.map(({ paymentMethodId, amount, ...payment }) => {
    const method =
      ownRecord(state.paymentMethods, user, paymentMethodId) ?? refuse('payment_method.not_found');
    const { kind, name: methodName, isActive, requiresReference } = method;
    const reference = optional(payment.reference);
    if (!isAmount(amount) || amount <= 0 || kind === 'Points') refuse('sales_return.refund_invalid');
    if (!isActive) refuse('sales_return.payment_method_inactive', { values: { methodName } });
    if (kind === 'Credit' && !customerId) refuse('sales_return.credit_needs_customer');
    if (requiresReference && !reference) {
      refuse('sales_return.refund_reference_required', { values: { methodName } });
    }
    return { kind, methodName, amount, reference };
  });
  const sum = sumInPaise(refunds.map(({ amount }) => amount));
  if (sum !== refund) {
    refuse('sales_return.refund_mismatch', { values: { sum: paiseText(sum), refund: paiseText(refund) } });
  }
  const toAccount = refunds.filter(({ kind }) => kind === 'Credit');
  return {
    refunds: refunds.filter(({ kind }) => kind !== 'Credit'),
    credited: toRupees(sumInPaise(toAccount.map(({ amount }) => amount))),
  };
}

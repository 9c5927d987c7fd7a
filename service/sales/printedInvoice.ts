import { formatBusinessDate, formatExpiry, formatTime } from '@/format/dates';
import { formatQuantity } from '@/format/money';

import type { Invoice, InvoiceLine, InvoicePayment } from './invoice';
import { given, hsnDigitsAt, labelled, letterhead, rupees, taxSums } from '../printing/documentParts';
import type { PrintedDocument, PrintedItem } from '../printing/printedDocument';
import type { State } from '../records/state';

/** A bill as it is printed, from what was stored when it was posted. */
export function printedInvoice(invoice: Invoice, state: State): PrintedDocument {
  const hsnDigits = hsnDigitsAt(state, invoice.branchId);
  return {
    ...letterhead(invoice, state),
    title: invoice.status === 'Cancelled' ? 'CANCELLED TAX INVOICE' : 'TAX INVOICE',
    number: invoice.number,
    date: `${formatBusinessDate(invoice.invoiceDate)} ${formatTime(invoice.createdAt)}`,
    to: given(
      ...customerLines(invoice),
      labelled('Patient', invoice.patientName),
      labelled('Doctor', given(invoice.doctorName, invoice.doctorRegistrationNumber).join(', ')),
    ),
    items: invoice.lines.map((line) => printedLine(line, hsnDigits)),
    sums: taxSums(invoice),
    total: { label: 'TOTAL', amount: invoice.payable },
    notes: given(
      invoice.deliveryCharge && `With delivery for ${rupees(invoice.deliveryCharge)}`,
      ...invoice.payments.map(paymentText),
      invoice.creditAmount && `On account ${rupees(invoice.creditAmount)}`,
      `Billed by ${invoice.createdByName}`,
    ),
  };
}

export function customerLines(invoice: Invoice): string[] {
  return given(
    invoice.customerName ?? 'Walk-in customer',
    invoice.customerAddress,
    labelled('Mobile', invoice.customerMobile),
    labelled('GSTIN', invoice.customerGstin),
  );
}

function printedLine(line: InvoiceLine, hsnDigits: number): PrintedItem {
  return {
    name: line.productName,
    hsnCode: line.hsnCode?.slice(0, hsnDigits) ?? '',
    batch: line.batchNumber,
    expiry: formatExpiry(line.expiryDate),
    quantity: `${formatQuantity(line.quantity)} ${line.saleUnitName}`,
    price: line.unitPrice,
    discount: line.discount,
    ratePercent: line.ratePercent,
    amount: line.net,
  };
}

export function paymentText({ methodName, amount, reference, change }: Omit<InvoicePayment, 'kind'>): string {
  const paid = `${methodName} ${rupees(amount)}`;
  return given(paid, reference && `(${reference})`, change && `change ${rupees(change)}`).join(' ');
}

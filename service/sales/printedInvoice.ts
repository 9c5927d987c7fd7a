import { formatBusinessDate, formatExpiry, formatTime } from '@/format/dates';
import { formatInr, formatQuantity } from '@/format/money';

import type { Invoice, InvoiceLine, InvoicePayment } from './invoice';
import { addressText } from '../customers/customer';
import type { PrintedDocument, PrintedItem, PrintedSum } from '../printing/document';
import type { State } from '../records/state';
import { settingsOf } from '../setup/settings';

/** A bill as it is printed, from what was stored when it was posted. */
export function printedInvoice(invoice: Invoice, state: State): PrintedDocument {
  const branch = state.branches.get(invoice.branchId);
  const organization = state.organizations.get(branch?.organizationId ?? '');
  const { hsnDigitsOnInvoice } = settingsOf(state, organization?.id ?? '');
  return {
    from: organization?.tradeName ?? organization?.legalName ?? '',
    fromDetails: given(
      branch?.address && addressText(branch.address),
      labelled('Phone', branch?.phone),
      labelled('GSTIN', invoice.branchGstin ?? branch?.gstin),
      labelled('Drug licence', branch?.drugLicenceNumbers),
    ),
    title: invoice.status === 'Cancelled' ? 'CANCELLED TAX INVOICE' : 'TAX INVOICE',
    number: invoice.number,
    date: `${formatBusinessDate(invoice.invoiceDate)} ${formatTime(invoice.createdAt)}`,
    to: given(
      invoice.customerName ?? 'Walk-in customer',
      invoice.customerAddress,
      labelled('Mobile', invoice.customerMobile),
      labelled('GSTIN', invoice.customerGstin),
      labelled('Patient', invoice.patientName),
      labelled('Doctor', given(invoice.doctorName, invoice.doctorRegistrationNumber).join(', ')),
    ),
    items: invoice.lines.map((line) => printedLine(line, hsnDigitsOnInvoice)),
    sums: printedSums(invoice),
    total: { label: 'TOTAL', amount: invoice.payable },
    notes: given(
      invoice.deliveryCharge && `With delivery for ${rupees(invoice.deliveryCharge)}`,
      ...invoice.payments.map(paymentText),
      invoice.creditAmount && `On account ${rupees(invoice.creditAmount)}`,
      `Billed by ${invoice.createdByName}`,
    ),
  };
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

/** Only what the bill has: no IGST within a state, no rounding of a whole sum. */
function printedSums(invoice: Invoice): PrintedSum[] {
  return [
    { label: 'Taxable value', amount: invoice.taxableTotal },
    { label: 'CGST', amount: invoice.cgstTotal },
    { label: 'SGST', amount: invoice.sgstTotal },
    { label: 'IGST', amount: invoice.igstTotal },
    { label: 'Round off', amount: invoice.roundOff },
  ].filter(({ amount }) => amount !== 0);
}

function paymentText({ methodName, amount, reference, change }: InvoicePayment): string {
  const paid = `${methodName} ${rupees(amount)}`;
  return given(paid, reference && `(${reference})`, change && `change ${rupees(change)}`).join(' ');
}

function rupees(amount: number): string {
  return formatInr(amount, { symbol: false });
}

function labelled(label: string, value: string | null | undefined): string | null {
  return value ? `${label} ${value}` : null;
}

function given(...texts: (string | number | null | undefined)[]): string[] {
  return texts.filter(Boolean).map(String);
}

import { formatBusinessDate, formatExpiry, formatTime } from '@/format/dates';
import { formatInr, formatQuantity } from '@/format/money';

import type { Invoice, InvoiceLine, InvoicePayment } from './invoice';
import { addressText } from '../customers/customer';
import type { PrintedDocument, PrintedItem, PrintedSum } from '../printing/document';
import type { State } from '../records/state';
import { settingsOf } from '../setup/settings';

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

/** The pharmacy as it was registered when it billed. */
export function letterhead(
  { branchId, branchGstin }: Pick<Invoice, 'branchId' | 'branchGstin'>,
  state: State,
) {
  const branch = state.branches.get(branchId);
  const organization = state.organizations.get(branch?.organizationId ?? '');
  return {
    from: organization?.tradeName ?? organization?.legalName ?? '',
    fromDetails: given(
      branch?.address && addressText(branch.address),
      labelled('Phone', branch?.phone),
      labelled('GSTIN', branchGstin ?? branch?.gstin),
      labelled('Drug licence', branch?.drugLicenceNumbers),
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

export function hsnDigitsAt(state: State, branchId: string): number {
  return settingsOf(state, state.branches.get(branchId)?.organizationId ?? '').hsnDigitsOnInvoice;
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

type TaxFigures = Pick<Invoice, 'taxableTotal' | 'cgstTotal' | 'sgstTotal' | 'igstTotal' | 'roundOff'>;

/** Only what the document has: no IGST within a state, no rounding of a whole sum. */
export function taxSums(invoice: TaxFigures): PrintedSum[] {
  return [
    { label: 'Taxable value', amount: invoice.taxableTotal },
    { label: 'CGST', amount: invoice.cgstTotal },
    { label: 'SGST', amount: invoice.sgstTotal },
    { label: 'IGST', amount: invoice.igstTotal },
    { label: 'Round off', amount: invoice.roundOff },
  ].filter(({ amount }) => amount !== 0);
}

export function paymentText({ methodName, amount, reference, change }: Omit<InvoicePayment, 'kind'>): string {
  const paid = `${methodName} ${rupees(amount)}`;
  return given(paid, reference && `(${reference})`, change && `change ${rupees(change)}`).join(' ');
}

export function rupees(amount: number): string {
  return formatInr(amount, { symbol: false });
}

export function labelled(label: string, value: string | null | undefined): string | null {
  return value ? `${label} ${value}` : null;
}

export function given(...texts: (string | number | null | undefined)[]): string[] {
  return texts.filter(Boolean).map(String);
}

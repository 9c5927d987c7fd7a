import { formatBusinessDate, formatTime } from '@/format/dates';
import { formatExpiry } from '@/format/expiry';

import { placeOfSupply, taxedParts } from './billGst';
import type { Invoice, InvoiceLine, InvoicePayment } from './salesInvoice';
import { letterhead } from '../printing/letterhead';
import type { PrintedDocument, PrintedItem } from '../printing/printedDocument';
import { given, labelled, quantityText, rupees } from '../printing/printedTexts';
import { taxSums } from '../printing/taxSums';
import type { State } from '../records/state';
import { stateNameOf } from '../setup/gstStates';
import { hsnDigitsAt } from '../setup/settings';

/** A bill as it is printed, from what was stored when it was posted. */
export function printedInvoice(invoice: Invoice, state: State): PrintedDocument {
  const hsnDigits = hsnDigitsAt(state, invoice.branchId);
  const parts = taxedParts(invoice);
  const isTaxed = parts.some(({ ratePercent }) => ratePercent > 0);
  const title = isTaxed ? 'TAX INVOICE' : 'BILL OF SUPPLY';
  const place = placeOfSupply(state, invoice);
  return {
    ...letterhead(invoice, state),
    title: invoice.status === 'Cancelled' ? `CANCELLED ${title}` : title,
    number: invoice.number,
    date: `${formatBusinessDate(invoice.invoiceDate)} ${formatTime(invoice.createdAt)}`,
    to: given(
      ...customerLines(invoice),
      invoice.supplyType === 'InterState' && `Place of supply ${stateNameOf(place)} (${place})`,
      labelled('Patient', invoice.patientName),
      labelled('Doctor', given(invoice.doctorName, invoice.doctorRegistrationNumber).join(', ')),
    ),
    isForBusiness: invoice.customerGstin !== null,
    items: [
      ...invoice.lines.map((line) => printedLine(line, state, hsnDigits)),
      ...(invoice.deliveryCharge > 0 ? [printedDelivery(invoice)] : []),
    ],
    sums: taxSums(parts, invoice),
    total: { label: 'TOTAL', amount: invoice.payable },
    notes: given(
      isTaxed && 'Reverse charge: No',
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

function printedLine(line: InvoiceLine, state: State, hsnDigits: number): PrintedItem {
  return {
    name: line.productName,
    hsnCode: line.hsnCode?.slice(0, hsnDigits) ?? '',
    batch: line.batchNumber,
    expiry: formatExpiry(line.expiryDate),
    quantity: quantityText(line.quantity, line.saleUnitName, state.products.get(line.productId)),
    price: line.unitPrice,
    discount: line.discount,
    ratePercent: line.ratePercent,
    amount: line.net,
  };
}

/** The charge contains its GST, as the prices of the goods do. */
function printedDelivery({ deliverySac, deliveryCharge, deliveryRatePercent }: Invoice): PrintedItem {
  return {
    name: 'Delivery',
    hsnCode: deliverySac ?? '',
    batch: '',
    expiry: '',
    quantity: '1',
    price: deliveryCharge,
    discount: 0,
    ratePercent: deliveryRatePercent,
    amount: deliveryCharge,
  };
}

export function paymentText({ methodName, amount, reference, change }: Omit<InvoicePayment, 'kind'>): string {
  const paid = `${methodName} ${rupees(amount)}`;
  return given(paid, reference && `(${reference})`, change && `change ${rupees(change)}`).join(' ');
}

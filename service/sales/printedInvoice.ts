/*
 * Turns a stored invoice into the document that the printers render, without changing any record.
 * The invoice is first split into parts by GST rate; these decide the title, the copy mark and
 * whether a consumer must be identified, and they also feed the tax sums. Goods and delivery
 * become items of one shape. The texts for customer and payments are exported, because a credit
 * note words them the same way.
 */
import { formatBusinessDate, formatTime } from '@/format/dates';
import { formatExpiry } from '@/format/expiry';

import { placeOfSupply, taxedParts } from './billGst';
import type { Invoice, InvoiceLine, InvoicePayment } from './salesInvoice';
import { toPaise } from '../money/amounts';
import { letterhead } from '../printing/letterhead';
import type { PrintedDocument, PrintedItem } from '../printing/printedDocument';
import { countedItem, given, labelled, rupees } from '../printing/printedTexts';
import { taxSums } from '../printing/taxSums';
import type { State } from '../records/state';
import { stateNameOf } from '../setup/gstStates';
import { printedHsnCode } from '../setup/settings';

/** From this taxable value on a bill says which consumer it is for and where they live. */
const NAMED_FROM = 50_000;

/** A bill as it is printed, from what was stored when it was posted. */
export function printedInvoice(invoice: Invoice, state: State): PrintedDocument {
  const { customerName, customerAddress, customerStateCode, patientName, doctorName } = invoice;
  const parts = taxedParts(invoice);
  // Parts at 0% count towards the title but not towards the taxable value below.
  const taxed = parts.filter(({ ratePercent }) => ratePercent > 0);
  const isForBusiness = invoice.customerGstin !== null;
  // Only a business claims the tax, and only when there is some; this decides both the "ORIGINAL
  // FOR RECIPIENT" mark and the reverse charge note.
  const isClaimed = isForBusiness && taxed.length > 0;
  const title = titleOf(taxed.length, parts.length, isForBusiness);
  const taxable = taxed.reduce((sum, part) => sum + part.taxable, 0);
  // The parts are in paise, so the limit is converted before comparing. Goods for 52,500 rupees at
  // 5% hold 2,500 of GST and thus just reach the limit.
  const isNamed = !isForBusiness && taxable >= toPaise(NAMED_FROM);
  const place = placeOfSupply(state, invoice);
  // Within the state the place is printed just for a consumer who must be named and whose state is
  // known. If the state is unknown, "State" is left as a blank to fill in instead.
  const needsPlace = invoice.supplyType === 'InterState' || (isNamed && customerStateCode);
  return {
    ...letterhead(invoice, state),
    title: invoice.status === 'Cancelled' ? `CANCELLED ${title}` : title,
    copy: isClaimed ? 'ORIGINAL FOR RECIPIENT' : null,
    number: invoice.number,
    date: `${formatBusinessDate(invoice.invoiceDate)} ${formatTime(invoice.createdAt)}`,
    to: given(
      ...customerLines(invoice),
      needsPlace && `Place of supply ${stateNameOf(place)} (${place})`,
      customerName && customerName !== patientName && labelled('Patient', patientName),
      labelled('Prescribed by', given(doctorName, invoice.doctorRegistrationNumber).join(', ')),
    ),
    toFill: given(
      isNamed && !customerName && !patientName && 'Name',
      isNamed && !customerAddress && 'Address',
      isNamed && !customerStateCode && 'State',
    ),
    isForBusiness,
    isOnPrescription: doctorName !== null,
    gst: 'incl. GST',
    items: [
      ...invoice.lines.map((line) => printedLine(line, invoice, state)),
      ...(invoice.deliveryCharge > 0 ? [printedDelivery(invoice)] : []),
    ],
    sums: taxSums(state, invoice, parts),
    total: { label: 'TOTAL', amount: invoice.payable },
    notes: given(
      isClaimed && 'Reverse charge: No',
      ...invoice.payments.map(paymentText),
      invoice.creditAmount && `On account ${rupees(invoice.creditAmount)}`,
      `Billed by ${invoice.createdByName}`,
    ),
  };
}

/** What the law calls a bill by how many of its parts bear GST: for a consumer one paper may be both. */
function titleOf(taxed: number, all: number, isForBusiness: boolean): string {
  // Comes first because a bill without any parts would otherwise pass `taxed === all` as 0 of 0.
  // With one taxed part of two, a consumer gets the combined title and a business a tax invoice.
  if (taxed === 0) return 'BILL OF SUPPLY';
  return isForBusiness || taxed === all ? 'TAX INVOICE' : 'INVOICE-CUM-BILL OF SUPPLY';
}

/** Whom a bill is for; a patient who buys their own medicine is named as such. */
export function customerLines(invoice: Invoice): string[] {
  const { customerName, patientName } = invoice;
  // If customer and patient differ, the customer's name stands here and `printedInvoice` adds the
  // patient on a line of its own. With neither name the bill is for a walk-in customer.
  const isPatient = !customerName || customerName === patientName;
  return given(
    (isPatient ? labelled('Patient', patientName) : customerName) ?? 'Walk-in customer',
    invoice.customerAddress,
    labelled('Mobile', invoice.customerMobile),
    labelled('GSTIN', invoice.customerGstin),
  );
}

function printedLine(line: InvoiceLine, invoice: Invoice, state: State): PrintedItem {
  // `net` is what remains after the discount, so the discount is added back to get the price
  // before it. With a net of 90 and a discount of 10 the price is worked out from 100, and the
  // amount stays 90.
  const { baseUnits, saleUnitName: name, unitsPerSaleUnit: unitsPerPack, net, discount } = line;
  const product = state.products.get(line.productId);
  return {
    name: line.productName,
    maker: line.manufacturerName,
    hsnCode: printedHsnCode(state, invoice, line.hsnCode),
    batch: line.batchNumber,
    expiry: formatExpiry(line.expiryDate),
    ...countedItem(product, baseUnits, net + discount, { name, unitsPerPack }),
    discount,
    ratePercent: line.ratePercent,
    amount: net,
  };
}

/** The charge contains its GST, as the prices of the goods do. */
function printedDelivery({ deliverySac, deliveryCharge, deliveryRatePercent }: Invoice): PrintedItem {
  // One piece at the full charge, so price and amount agree. The service code takes the place of
  // the HSN code, and batch and expiry stay empty as they don't apply.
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
  // A missing reference and a change of null or 0 leave no trace in the text. The `kind` isn't
  // needed, which lets a credit note pass its refunds here.
  const paid = `${methodName} ${rupees(amount)}`;
  return given(paid, reference && `(${reference})`, change && `change ${rupees(change)}`).join(' ');
}

/*
 * Builds the credit note for goods that came back, in the same document shape as a bill. Number,
 * date, lines and money come from the note, while letterhead, customer and pack sizes come from
 * the invoice it refers to. Both records are only read.
 */
import { returnReasonLabel } from '@/features/sales/returns/salesReturn';
import { formatBusinessDate } from '@/format/dates';
import { formatExpiry } from '@/format/expiry';
import { translate, type Translate } from '@/i18n/translate';

import { taxedParts } from './billGst';
import { customerLines, paymentText } from './printedInvoice';
import type { Invoice } from './salesInvoice';
import type { SalesReturn } from './salesReturn';
import { letterhead } from '../printing/letterhead';
import type { PrintedDocument, PrintedItem } from '../printing/printedDocument';
import { countedItem, given, labelled, rupees } from '../printing/printedTexts';
import { taxSums } from '../printing/taxSums';
import type { State } from '../records/state';
import { refuse } from '../server/refuse';
import { printedHsnCode } from '../setup/settings';

/**
 * Fixes the language, so the reason is printed in English whatever language the screens use.
 */
const english: Translate = (key, options) => translate('en', key, options);

/** A credit note as it is printed. */
export function printedReturn(note: SalesReturn, state: State): PrintedDocument {
  // A note can't be printed without its invoice, which also decides whether it is for a business.
  // Refusing here leaves `invoice` defined for everything below.
  const invoice = state.invoices.get(note.invoiceId) ?? refuse('sales.invoice_not_found');
  const { creditedToAccount, reason } = note;
  return {
    ...letterhead(invoice, state),
    title: 'CREDIT NOTE',
    number: note.number,
    date: formatBusinessDate(note.returnDate),
    to: [
      ...customerLines(invoice),
      `Against invoice ${note.invoiceNumber} of ${formatBusinessDate(invoice.invoiceDate)}`,
    ],
    isForBusiness: invoice.customerGstin !== null,
    gst: 'incl. GST',
    items: note.lines.map((line) => printedLine(line, invoice, state)),
    sums: taxSums(state, note, taxedParts(invoice, note)),
    total: { label: 'GIVEN BACK', amount: note.refund },
    notes: given(
      ...note.refunds.map((refund) => paymentText({ ...refund, change: null })),
      creditedToAccount && `To account ${rupees(creditedToAccount)}`,
      labelled('Reason', returnReasonLabel(english, reason)),
      note.notes,
      `Issued by ${note.createdByName}`,
    ),
  };
}

function printedLine(line: SalesReturn['lines'][number], invoice: Invoice, state: State): PrintedItem {
  // Matched by line number and not by product, since one product can stand on several lines of an
  // invoice, for example from different batches.
  const sold = invoice.lines.find(({ lineNumber }) => lineNumber === line.invoiceLineNumber);
  // Stays undefined when no invoice line matches, and the item is then counted without a pack.
  const pack = sold && { name: sold.saleUnitName, unitsPerPack: sold.unitsPerSaleUnit };
  // The net is already what is given back for these units, so the price is worked out from it
  // directly and no discount is shown.
  return {
    name: line.productName,
    hsnCode: printedHsnCode(state, invoice, line.hsnCode),
    batch: line.batchNumber,
    expiry: formatExpiry(line.expiryDate),
    ...countedItem(state.products.get(line.productId), line.units, line.net, pack),
    discount: 0,
    ratePercent: line.ratePercent,
    amount: line.net,
  };
}

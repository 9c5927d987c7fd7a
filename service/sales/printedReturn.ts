import { returnReasonLabel } from '@/features/sales/returns/salesReturn';
import { formatBusinessDate } from '@/format/dates';
import { formatExpiry } from '@/format/expiry';
import { translate, type Translate } from '@/i18n/translate';

import { taxedParts } from './billGst';
import { customerLines, paymentText } from './printedInvoice';
import type { SalesReturn } from './salesReturn';
import { letterhead } from '../printing/letterhead';
import type { PrintedDocument, PrintedItem } from '../printing/printedDocument';
import { given, labelled, looseText, rupees } from '../printing/printedTexts';
import { taxSums } from '../printing/taxSums';
import type { State } from '../records/state';
import { refuse } from '../server/refuse';
import { hsnDigitsAt } from '../setup/settings';

const english: Translate = (key, options) => translate('en', key, options);

/** A credit note as it is printed. */
export function printedReturn(note: SalesReturn, state: State): PrintedDocument {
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
    items: note.lines.map((line) => printedLine(line, state, hsnDigitsAt(state, note.branchId))),
    sums: taxSums(taxedParts(invoice, note), note),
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

function printedLine(line: SalesReturn['lines'][number], state: State, hsnDigits: number): PrintedItem {
  const { productId, productName, hsnCode, batchNumber, expiryDate, units, net, ratePercent } = line;
  return {
    name: productName,
    hsnCode: hsnCode?.slice(0, hsnDigits) ?? '',
    batch: batchNumber,
    expiry: formatExpiry(expiryDate),
    quantity: looseText(units, state.products.get(productId)),
    price: net / units,
    discount: 0,
    ratePercent,
    amount: net,
  };
}

/*
 * Builds the data of a debit note from a stored purchase return, without laying it out itself.
 * Quantities, rates and amounts come from the return, while the supplier, the product names and
 * the invoice details are looked up in the state when the note is made. Each returned line is used
 * twice: once as a printed item, and once in paise for the tax sums.
 */
import { formatBusinessDate } from '@/format/dates';
import { formatExpiry } from '@/format/expiry';
import { uncapitalized } from '@/format/words';
import { translate } from '@/i18n/translate';

import { billSums } from './goodsReceipt';
import type { PurchaseReturn, ReturnedLine } from './purchaseReturn';
import { toPaise } from '../money/amounts';
import { letterhead } from '../printing/letterhead';
import type { PrintedDocument, PrintedItem } from '../printing/printedDocument';
import { countedItem, given, labelled } from '../printing/printedTexts';
import { taxSums } from '../printing/taxSums';
import type { State } from '../records/state';
import { addressText } from '../setup/address';
import { printedHsnCode } from '../setup/settings';

/** A debit note as the supplier gets it. */
export function printedDebitNote(made: PurchaseReturn, state: State): PrintedDocument {
  const supplier = state.suppliers.get(made.supplierId);
  // The receipt gives the invoice number and date that the note refers to. An absent supplier or
  // receipt leaves gaps in the heading but doesn't stop the note.
  const receipt = state.receipts.get(made.receiptId);
  return {
    ...letterhead(made, state),
    title: 'DEBIT NOTE',
    number: made.number,
    date: formatBusinessDate(made.returnedOn),
    to: given(
      supplier?.name,
      supplier?.address && addressText(supplier.address),
      labelled('GSTIN', supplier?.gstin),
      receipt &&
        `Against invoice ${receipt.supplierInvoiceNumber} of ${formatBusinessDate(receipt.supplierInvoiceDate)}`,
    ),
    isForBusiness: true,
    gst: 'before GST',
    items: made.lines.map((line) => printedLine(line, made, state)),
    sums: taxSums(state, made, made.lines.map(inPaise)),
    total: { label: 'TOTAL', amount: billSums(made).total },
    notes: given(
      labelled('Reason', translate('en', `purchasing.returnReason.${uncapitalized(made.reason)}`)),
      made.notes,
    ),
  };
}

/**
 * The tax sums work in whole paise, so 1.75 goes in as 175 and adding lines gathers no binary
 * fractions.
 */
function inPaise({ ratePercent, taxable, cgst, sgst, igst, cess }: ReturnedLine) {
  return {
    ratePercent,
    taxable: toPaise(taxable),
    cgst: toPaise(cgst),
    sgst: toPaise(sgst),
    igst: toPaise(igst),
    cess: toPaise(cess),
  };
}

function printedLine(line: ReturnedLine, made: PurchaseReturn, state: State): PrintedItem {
  const product = state.products.get(line.productId);
  const packId = state.receipts.get(made.receiptId)?.lines[line.receiptLineNumber - 1]?.packId;
  return {
    name: product?.name ?? '',
    maker: product?.manufacturerName,
    hsnCode: printedHsnCode(state, made, product?.hsnCode),
    batch: line.batchNumber,
    expiry: formatExpiry(line.expiryDate),
    ...countedItem(
      product,
      line.quantity,
      line.taxable,
      product?.packs.find(({ id }) => id === packId),
    ),
    discount: 0,
    ratePercent: line.ratePercent,
    amount: line.taxable,
  };
}

import { formatBusinessDate } from '@/format/dates';
import { formatExpiry } from '@/format/expiry';
import { uncapitalized } from '@/format/words';
import { translate } from '@/i18n/translate';

import { billSums } from './goodsReceipt';
import type { PurchaseReturn, ReturnedLine } from './purchaseReturn';
import { toPaise } from '../money/amounts';
import { letterhead } from '../printing/letterhead';
import type { PrintedDocument, PrintedItem } from '../printing/printedDocument';
import { given, labelled, looseText } from '../printing/printedTexts';
import { taxSums } from '../printing/taxSums';
import type { State } from '../records/state';
import { addressText } from '../setup/address';
import { hsnDigitsAt } from '../setup/settings';

/** A debit note as the supplier gets it. */
export function printedDebitNote(made: PurchaseReturn, state: State): PrintedDocument {
  const supplier = state.suppliers.get(made.supplierId);
  const receipt = state.receipts.get(made.receiptId);
  const sums = billSums(made);
  const hsnDigits = hsnDigitsAt(state, made.branchId);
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
    items: made.lines.map((line) => printedLine(line, state, hsnDigits)),
    sums: taxSums(
      made.lines.map(({ ratePercent, taxable }) => ({ ratePercent, taxable: toPaise(taxable) })),
      sums,
    ),
    total: { label: 'TOTAL CREDIT', amount: sums.total },
    notes: given(
      labelled('Reason', translate('en', `purchasing.returnReason.${uncapitalized(made.reason)}`)),
      made.notes,
    ),
  };
}

function printedLine(line: ReturnedLine, state: State, hsnDigits: number): PrintedItem {
  const product = state.products.get(line.productId);
  return {
    name: product?.name ?? '',
    hsnCode: product?.hsnCode?.slice(0, hsnDigits) ?? '',
    batch: line.batchNumber,
    expiry: formatExpiry(line.expiryDate),
    quantity: looseText(line.quantity, product),
    price: line.taxable / line.quantity,
    discount: 0,
    ratePercent: line.ratePercent,
    amount: line.taxable,
  };
}

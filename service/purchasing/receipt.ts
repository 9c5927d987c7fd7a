import {
  isRounding,
  type GoodsReceiptLine,
  type ReceiptStatus,
} from '@/features/purchasing/receipts/goodsReceipt';

import { sumInPaise, toPaise, toRupees } from '../money/amounts';

/** A supplier's bill with the goods that came with it. Until it is posted, nothing has come in. */
export interface Receipt {
  id: string;
  branchId: string;
  version: number;
  /** Given on posting. */
  number: string | null;
  status: ReceiptStatus;
  supplierId: string;
  supplierInvoiceNumber: string;
  supplierInvoiceDate: string;
  supplierInvoiceTotal: number | null;
  /** What the supplier's rounding has added; 0 until it is posted. */
  roundOff: number;
  receivingLocationId: string;
  purchaseOrderId: string | null;
  notes: string | null;
  isInterState: boolean;
  /** Under which the branch bought. */
  branchGstin: string | null;
  lines: ReceiptLine[];
}

export interface ReceiptLine extends Omit<
  GoodsReceiptLine,
  'lineNumber' | 'productName' | 'packName' | 'unitsPerPack' | 'locationName'
> {
  cessPercent: number;
  /** Known once the receipt is posted. */
  batchId: string | null;
}

/** The sums of a receipt, in rupees. What is owed is the printed total, unless it differs by more than rounding. */
export function totalsOf(receipt: Pick<Receipt, 'lines' | 'supplierInvoiceTotal' | 'status' | 'roundOff'>) {
  const { lines, supplierInvoiceTotal: printed, status } = receipt;
  const differenceFrom = (total: number) =>
    printed === null ? null : toRupees(toPaise(printed) - toPaise(total));
  const rounding = differenceFrom(billSums({ lines, roundOff: 0 }).total) ?? 0;
  const isRounded = status !== 'Posted' && isRounding(rounding);
  const sums = billSums({ lines, roundOff: isRounded ? rounding : receipt.roundOff });
  return { ...sums, difference: differenceFrom(sums.total) };
}

type TaxedLine = Pick<ReceiptLine, 'taxable' | 'cgst' | 'sgst' | 'igst' | 'cess' | 'total'>;

/** What goods came to with their taxes and the bill's rounding, or what of it came back. */
export function billSums({ lines, roundOff }: { lines: TaxedLine[]; roundOff: number }) {
  const sumOf = (part: keyof TaxedLine) => toRupees(sumInPaise(lines.map((line) => line[part])));
  return {
    taxableTotal: sumOf('taxable'),
    cgstTotal: sumOf('cgst'),
    sgstTotal: sumOf('sgst'),
    igstTotal: sumOf('igst'),
    cessTotal: sumOf('cess'),
    roundOff,
    total: toRupees(toPaise(sumOf('total')) + toPaise(roundOff)),
  };
}

/** What one pack has really cost: free packs and the discount make all of them cheaper. */
export function costOfPack({ taxable, quantity, freeQuantity }: ReceiptLine): number {
  return taxable / (quantity + freeQuantity);
}

import type { GoodsReceiptLine, ReceiptStatus } from '@/features/purchasing/receipts/goodsReceipt';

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

/** The sums of a receipt, in rupees. */
export function totalsOf({ lines, supplierInvoiceTotal }: Pick<Receipt, 'lines' | 'supplierInvoiceTotal'>) {
  const sums = taxSums(lines);
  return {
    ...sums,
    difference:
      supplierInvoiceTotal === null ? null : toRupees(toPaise(supplierInvoiceTotal) - toPaise(sums.total)),
  };
}

type TaxedLine = Pick<ReceiptLine, 'taxable' | 'cgst' | 'sgst' | 'igst' | 'cess' | 'total'>;

/** What goods came to with their taxes, or what of it came back. */
export function taxSums(lines: TaxedLine[]) {
  const sumOf = (part: keyof TaxedLine) => toRupees(sumInPaise(lines.map((line) => line[part])));
  return {
    taxableTotal: sumOf('taxable'),
    cgstTotal: sumOf('cgst'),
    sgstTotal: sumOf('sgst'),
    igstTotal: sumOf('igst'),
    cessTotal: sumOf('cess'),
    total: sumOf('total'),
  };
}

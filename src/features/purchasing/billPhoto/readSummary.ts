import type { SupplierSummary } from '@/features/suppliers/supplier';
import { plainName } from '@/format/words';

import { billDate, type BillReading } from './billReading';
import type { ReceiptFormLine } from '../receiptForm/receiptLine';

/** What the form took from a photo, for the user to compare with the bill. */
export interface BillReadSummary {
  /** Our own name for it, else the one on the bill. */
  supplier: string | null;
  /** It is one of our suppliers. */
  matched: boolean;
  invoiceNumber: string | null;
  invoiceDate: string | null;
  total: number | null;
  readBy: 'ai' | 'ocr';
  lines: BillSummaryLine[];
  /** How many medicines the catalogue lacks: one of them may have come in several batches. */
  newMedicines: number;
}

export interface BillSummaryLine extends Pick<ReceiptFormLine, 'expiry' | 'quantity' | 'mrp'> {
  name: string;
  /** Null when none was found. */
  product: string | null;
  /** Several products could be meant. */
  isUnclear: boolean;
  batch: string;
  missing: MissingValue[];
}

const VALUES = {
  packName: 'packId',
  batch: 'batchNumber',
  expiry: 'expiry',
  quantity: 'quantity',
  mrp: 'mrp',
  rate: 'rate',
} as const satisfies Record<string, keyof ReceiptFormLine>;

/** What the form still needs of a line, by the name of its text. */
type MissingValue = keyof typeof VALUES;

export function missingIn(line: ReceiptFormLine): MissingValue[] {
  return (Object.keys(VALUES) as MissingValue[]).filter((name) => !line[VALUES[name]]);
}

export function summaryOf(
  reading: BillReading,
  supplier: Pick<SupplierSummary, 'name'> | null,
  lines: readonly ReceiptFormLine[],
): BillReadSummary {
  const unknown = lines.filter(({ product, fromBill }) => !product && !fromBill?.isUnclear);
  return {
    supplier: supplier?.name ?? reading.supplierName ?? null,
    matched: supplier !== null,
    invoiceNumber: reading.invoiceNumber ?? null,
    invoiceDate: billDate(reading),
    total: reading.total ?? null,
    readBy: reading.readBy ?? 'ocr',
    lines: lines.map((line) => ({
      name: line.fromBill?.name ?? line.product?.name ?? '',
      product: line.product?.name ?? null,
      isUnclear: line.fromBill?.isUnclear ?? false,
      batch: line.batchNumber,
      expiry: line.expiry,
      quantity: line.quantity,
      mrp: line.mrp,
      missing: missingIn(line),
    })),
    newMedicines: new Set(unknown.map(({ fromBill }, index) => plainName(fromBill?.name) || index)).size,
  };
}

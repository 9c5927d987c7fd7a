import { parseExpiry } from '@/format/expiry';
import { parseDecimal } from '@/format/typed';
import { message, type MessageDescriptor } from '@/i18n/message';

/** What is printed on the packs of a batch that the books don't know yet. */
export interface NewBatch {
  batchNumber: string;
  expiryDate: string;
  manufactureDate: string | null;
  mrp: number;
  /** The pack that the MRP is for. */
  mrpPackId: string;
}

/** What is typed about a batch that the books don't know yet, as it is printed on the pack. */
export interface NewBatchFields {
  batchNumber: string;
  /** MM/YYYY, or its digits alone. */
  expiry: string;
  mrp: string;
}

type NewBatchProblems = Partial<Record<keyof NewBatchFields, MessageDescriptor>>;

/** What is wrong with them, by field; empty when nothing is. */
export function newBatchProblems({ batchNumber, expiry, mrp }: NewBatchFields): NewBatchProblems {
  return {
    ...(!batchNumber.trim() && { batchNumber: message('stock.adjust.errBatchNumber') }),
    ...(!parseExpiry(expiry) && { expiry: message('stock.adjust.errExpiry') }),
    ...(!((parseDecimal(mrp) ?? 0) > 0) && { mrp: message('stock.adjust.errMrp') }),
  };
}

/** The batch as the server takes it; the fields have been checked. */
export function newBatchOf({ batchNumber, expiry, mrp }: NewBatchFields, mrpPackId: string): NewBatch {
  return {
    batchNumber: batchNumber.trim(),
    expiryDate: parseExpiry(expiry) ?? '',
    manufactureDate: null,
    mrp: parseDecimal(mrp) ?? 0,
    mrpPackId,
  };
}

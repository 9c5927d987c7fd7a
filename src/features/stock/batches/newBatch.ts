import { parseExpiry } from '@/format/expiry';
import type { Rupees } from '@/format/money';
import { parseDecimal } from '@/format/typed';
import { message, type MessageDescriptor } from '@/i18n/message';

/** The details of a batch that the books don't know yet, as printed on its packs. */
export interface NewBatch {
  batchNumber: string;
  expiryDate: string;
  manufactureDate: string | null;
  mrp: Rupees;
  /** The pack that the MRP is for. */
  mrpPackId: string;
}

/** The details of a new batch as they are typed. */
export interface NewBatchFields {
  batchNumber: string;
  /** MM/YYYY, or its digits alone. */
  expiry: string;
  mrp: string;
}

type NewBatchFaults = Partial<Record<keyof NewBatchFields, MessageDescriptor>>;

/** What is wrong with a typed new batch, by field. */
export function newBatchFaults({ batchNumber, expiry, mrp }: NewBatchFields): NewBatchFaults {
  return {
    ...(!batchNumber.trim() && { batchNumber: message('stock.adjust.errBatchNumber') }),
    ...(!parseExpiry(expiry) && { expiry: message('stock.adjust.errExpiry') }),
    ...(!((parseDecimal(mrp) ?? 0) > 0) && { mrp: message('stock.adjust.errMrp') }),
  };
}

/** The typed batch as the server takes it. Call it only after the checks. */
export function newBatchOf({ batchNumber, expiry, mrp }: NewBatchFields, mrpPackId: string): NewBatch {
  return {
    batchNumber: batchNumber.trim(),
    expiryDate: parseExpiry(expiry) ?? '',
    manufactureDate: null,
    mrp: parseDecimal(mrp) ?? 0,
    mrpPackId,
  };
}

import type { ApiClient } from '@/api/createApiClient';
import type { FormLine, LineProblems } from '@/components/forms/useFormLines';
import { outcomeOf } from '@/data/outcomeOf';
import { activePacks, defaultPack } from '@/features/catalog/products/pack';
import { fetchProduct, type Product } from '@/features/catalog/products/product';
import { parseDecimal } from '@/format/typed';
import { message } from '@/i18n/message';
import { newId } from '@/platform/newId';

import { needsNotes, reasonMeta, type AdjustmentReason, type AdjustmentRequestLine } from './adjustment';
import { fetchBatches, offeredBatch, type ProductBatch } from '../batches/batch';
import { newBatchFaults, newBatchOf, type NewBatchFields } from '../batches/newBatch';
import { onlyLocation, type Location } from '../locations/location';

/** The reason with which a correction begins. */
export const USUAL_REASON: AdjustmentReason = 'CountDifference';

/** The reason with which a batch is written off: damaged while its expiry is far away, else expired. */
export function writeOffReason({ status }: Pick<ProductBatch, 'status'>): AdjustmentReason {
  return status === 'Ok' ? 'Damage' : 'ExpiryWriteOff';
}

export function lacksNotes(reason: AdjustmentReason, notes: string): boolean {
  return needsNotes(reason) && !notes.trim();
}

/** A line as it is being written. It holds what the user chose; what was left open follows from `readLine`. */
export interface AdjustmentFormLine extends FormLine, NewBatchFields {
  product: Product | null;
  /** Undefined while they load, null when they couldn't be loaded. */
  batches?: readonly ProductBatch[] | null;
  /** Empty, like `batchId`, when the place that the form was opened with is gone. */
  locationId?: string;
  batchId?: string;
  isNewBatch?: boolean;
  mrpPackId?: string;
  quantity: string;
  /** Whether the line adds stock or removes it, where the reason leaves that open. */
  direction: 1 | -1;
}

/** The settings of the form that hold for all its lines. */
export interface LineSetting {
  reason: AdjustmentReason;
  locations: readonly Location[];
}

/** A new line. In a form that was opened to write something off it removes stock, also under another reason. */
export function emptyLine(openedFor: AdjustmentReason = USUAL_REASON): AdjustmentFormLine {
  return {
    key: newId(),
    product: null,
    // These keys must be there, though without values: only then do messages about them stand under their fields.
    locationId: undefined,
    batchId: undefined,
    batchNumber: '',
    expiry: '',
    mrp: '',
    quantity: '',
    direction: reasonMeta(openedFor).direction || 1,
  };
}

/** What the form was opened for; of a batch that is gone by now the choice begins empty. */
interface Opened {
  reason?: AdjustmentReason;
  productId?: string;
  batchId?: string;
  locationId?: string;
}

/** The line that the form begins with; an empty one when its product can't be loaded. */
export async function firstLine(
  api: ApiClient,
  branchId: string,
  { reason, productId, batchId, locationId }: Opened,
  locations: readonly Location[],
): Promise<AdjustmentFormLine> {
  if (!productId) return emptyLine(reason);
  const { result } = await outcomeOf(() =>
    Promise.all([fetchProduct(api, productId), fetchBatches(api, productId, branchId).catch(() => null)]),
  );
  if (!result) return emptyLine(reason);
  const [product, batches] = result;
  const known = (rows: readonly { id: string }[], id: string | undefined) =>
    id && (rows.some((row) => row.id === id) ? id : '');
  return {
    ...emptyLine(reason),
    product,
    batches,
    batchId: batches ? known(batches, batchId) : undefined,
    locationId: known(locations, locationId),
  };
}

/** The empty values of the fields that depend on a line's product, for when another product is chosen. */
export const OF_PRODUCT: Partial<AdjustmentFormLine> = {
  batches: undefined,
  batchId: undefined,
  isNewBatch: undefined,
  mrpPackId: undefined,
};

/**
 * A line after the reason of the form has changed: it goes on adding or removing as it did `before`, unless the new
 * reason decides that. Whether its batch is a new one is open again.
 */
export function underOtherReason(line: AdjustmentFormLine, before: AdjustmentReason): AdjustmentFormLine {
  return { ...line, direction: reasonMeta(before).direction || line.direction, isNewBatch: undefined };
}

/** The values of a line under the form's reason, with what the form proposes where the user chose nothing. */
export function readLine(line: AdjustmentFormLine, { reason, locations }: LineSetting) {
  const { product, batches, batchNumber, expiry, mrp } = line;
  const { direction } = reasonMeta(reason);
  const sign = direction || line.direction;
  const isTyped = Boolean(batchNumber || expiry || mrp);
  const suitsNewBatch = direction > 0 || isTyped || batches?.length === 0;
  const offered = offeredBatch(batches ?? [], reason === 'ExpiryWriteOff');
  const packs = product ? activePacks(product) : [];
  return {
    /** 1 when it adds stock. */
    sign,
    /** Only what comes in can be a batch that nobody knows yet. */
    isNewBatch: sign > 0 && (line.isNewBatch ?? suitsNewBatch),
    locationId: line.locationId ?? onlyLocation(locations)?.id ?? '',
    batchId: line.batchId ?? offered?.id ?? '',
    mrpPackId: line.mrpPackId ?? defaultPack(packs)?.id ?? '',
    packs,
  };
}

/** What is wrong with a typed line of a stock adjustment, in the order of its fields on screen. */
export function problemsOf(line: AdjustmentFormLine, setting: LineSetting): LineProblems {
  const { isNewBatch, locationId, batchId } = readLine(line, setting);
  return {
    ...(!line.product && { product: message('stock.form.errProduct') }),
    ...(!locationId && { locationId: message('stock.adjust.errLocation') }),
    ...(isNewBatch && newBatchFaults(line)),
    ...(!isNewBatch &&
      !batchId && {
        batchId: message(line.batches === null ? 'stock.form.stockLoadFailed' : 'stock.form.errBatch'),
      }),
    ...(!((parseDecimal(line.quantity) ?? 0) > 0) && { quantity: message('stock.form.errQuantity') }),
  };
}

/** The line as the server takes it. Call it only after the checks. */
export function requestLine(line: AdjustmentFormLine, setting: LineSetting): AdjustmentRequestLine {
  const { sign, isNewBatch, locationId, batchId, mrpPackId } = readLine(line, setting);
  return {
    productId: line.product?.id ?? '',
    locationId,
    quantity: sign * (parseDecimal(line.quantity) ?? 0),
    batchId: isNewBatch ? null : batchId,
    newBatch: isNewBatch ? newBatchOf(line, mrpPackId) : null,
    note: null,
  };
}

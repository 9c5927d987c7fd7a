import type { ApiClient } from '@/api/createApiClient';
import type { FormLine, LineProblems } from '@/components/forms/useFormLines';
import { outcomeOf } from '@/data/outcomeOf';
import { fetchProduct, type Product } from '@/features/catalog/products/product';
import { formatQuantity } from '@/format/money';
import { parseDecimal } from '@/format/typed';
import { message, type MessageDescriptor } from '@/i18n/message';
import { newId } from '@/platform/newId';

import type { TransferRequestLine } from './transfer';
import { fetchProductStock, type ProductStockView } from '../productStock/productStock';

/** The fields of a transfer that hold for all its lines. */
export interface TransferFields {
  /** To another place of the branch, or to another branch. */
  to: 'shelf' | 'branch';
  /** Chosen by the user. */
  toBranchId?: string;
  notes: string;
}

/** The first values of a transfer: most stock only changes its shelf. */
export const NEW_TRANSFER: TransferFields = { to: 'shelf', notes: '' };

/**
 * The destination of a transfer in a business with these other branches: without any there is no choice, and
 * a single one is chosen at once.
 */
export function readFields(
  { to, toBranchId }: TransferFields,
  otherBranches: readonly { id: string }[],
  locations: readonly unknown[],
) {
  const [onlyBranch, ...others] = otherBranches;
  const isShelfMove = to === 'shelf' || !onlyBranch;
  return {
    isShelfMove,
    /** From the only place of a branch nothing can move to another one. */
    isBlocked: isShelfMove && locations.length < 2,
    toBranchId: toBranchId ?? (others.length === 0 ? onlyBranch?.id : undefined),
  };
}

/** A line as it is being written. It holds what the user chose; what was left open follows from `readLine`. */
export interface TransferFormLine extends FormLine {
  product: Product | null;
  /** What the branch has of the product; undefined while that loads, null when it couldn't be loaded. */
  stock?: ProductStockView | null;
  /** Empty when the one that the form was opened for is gone. */
  batchId?: string;
  fromLocationId?: string;
  toLocationId?: string;
  quantity: string;
}

export function emptyLine(): TransferFormLine {
  return {
    key: newId(),
    product: null,
    // These keys must be there, though without values: only then do messages about them stand under their fields.
    batchId: undefined,
    fromLocationId: undefined,
    toLocationId: undefined,
    quantity: '',
  };
}

/** What the form was opened for; a batch that is gone by now has to be chosen anew. */
interface Opened {
  productId?: string;
  batchId?: string;
  fromLocationId?: string;
}

/** The line that the form begins with; an empty one when its product can't be loaded. */
export async function firstLine(
  api: ApiClient,
  branchId: string,
  { productId, batchId, fromLocationId }: Opened,
): Promise<TransferFormLine> {
  if (!productId) return emptyLine();
  const { result } = await outcomeOf(() =>
    Promise.all([fetchProduct(api, productId), fetchProductStock(api, productId, branchId)]),
  );
  if (!result) return emptyLine();
  const [product, stock] = result;
  const batch = stock.batches.find((known) => known.batchId === batchId);
  const place = batch?.locations.find(({ locationId }) => locationId === fromLocationId);
  return {
    ...emptyLine(),
    product,
    stock,
    batchId: batchId && (batch?.batchId ?? ''),
    fromLocationId: (place ?? batch?.locations[0])?.locationId,
  };
}

/** The empty values of the fields that depend on a line's product, for when another product is chosen. */
export const OF_PRODUCT: Partial<TransferFormLine> = {
  stock: undefined,
  batchId: undefined,
  fromLocationId: undefined,
};

/** The values of a line, with what the form proposes where the user chose nothing. */
export function readLine({ stock, batchId, fromLocationId, toLocationId }: TransferFormLine) {
  const batches = stock?.batches ?? [];
  const offered = batches.find(({ status }) => status !== 'Expired') ?? batches[0];
  const batch = batchId === undefined ? offered : batches.find((known) => known.batchId === batchId);
  const places = batch?.locations ?? [];
  // Of a batch that the user chose, only the user knows from which of its places it is taken.
  const usualPlace = batchId === undefined || places.length === 1 ? places[0] : undefined;
  const from = places.find((place) => place.locationId === fromLocationId) ?? usualPlace;
  return {
    batches,
    batch,
    places,
    from,
    toLocationId: toLocationId === from?.locationId ? undefined : toLocationId,
    hint: hintOf({ stock, batchId }),
  };
}

/** Why there is no batch to move. */
function hintOf({ stock, batchId }: Pick<TransferFormLine, 'stock' | 'batchId'>): MessageDescriptor | null {
  if (stock === null) return message('stock.form.stockLoadFailed');
  if (stock?.batches.length === 0) return message('stock.form.noStockHere');
  return batchId === '' ? message('stock.form.batchGone') : null;
}

/** What is wrong with a typed line of a stock transfer, in the order of its fields on screen. */
export function problemsOf(line: TransferFormLine, isShelfMove: boolean): LineProblems {
  const { batch, from, toLocationId } = readLine(line);
  const quantity = parseDecimal(line.quantity) ?? 0;
  return {
    ...(!line.product && { product: message('stock.form.errProduct') }),
    ...(line.product && !batch && { batchId: message('stock.form.errBatch') }),
    ...(batch && !from && { fromLocationId: message('stock.form.errFrom') }),
    ...(isShelfMove && !toLocationId && { toLocationId: message('stock.form.errTo') }),
    ...(!(quantity > 0) && { quantity: message('stock.form.errQuantity') }),
    ...(from &&
      quantity > from.onHand && {
        quantity: message('stock.form.errUpTo', { quantity: formatQuantity(from.onHand) }),
      }),
  };
}

/** The line as the server takes it. Call it only after the checks. */
export function requestLine(line: TransferFormLine, isShelfMove: boolean): TransferRequestLine {
  const { batch, from, toLocationId = null } = readLine(line);
  return {
    productId: line.product?.id ?? '',
    batchId: batch?.batchId ?? '',
    fromLocationId: from?.locationId ?? '',
    toLocationId: isShelfMove ? toLocationId : null,
    quantity: parseDecimal(line.quantity) ?? 0,
  };
}

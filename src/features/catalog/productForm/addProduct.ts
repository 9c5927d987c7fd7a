import { isUnanswered } from '@/api/ApiError';
import type { ApiClient } from '@/api/createApiClient';
import { fieldErrors, formMessage } from '@/api/formErrors';
import type { ToastOptions } from '@/components/feedback/useSnackbar';
import { outcomeOf } from '@/data/outcomeOf';
import { requestAdjustment, type StockAdjustment } from '@/features/stock/adjustments/adjustment';
import { newBatchOf } from '@/features/stock/batches/newBatch';
import { fetchLocations, receivingLocation } from '@/features/stock/locations/location';
import type { Translate } from '@/i18n/translate';

import { toFirstPack, toProductInput, type ProductFields } from './productFields';
import { addBarcode, barcodeKind } from '../products/barcode';
import { defaultPack } from '../products/pack';
import { createProduct, type Product } from '../products/product';

export interface SavedProduct extends Pick<ToastOptions, 'tone'> {
  product: Product;
  /** What has been saved, and what has not. */
  message: string;
}

interface Beginning {
  fields: ProductFields;
  /** A scanned code for the first pack. */
  barcode: string | null;
  /** The branch that gets the opening stock; without one there is none. */
  branchId: string | undefined;
  /** Each step has its own key after it, so that all of them can be sent again. */
  idempotencyKey: string;
}

/**
 * Adds a product, then its barcode and the stock on the shelf. Only the product has to succeed: what fails after it
 * is told together in one message.
 */
export async function addProduct(
  t: Translate,
  api: ApiClient,
  { fields, barcode, branchId, idempotencyKey }: Beginning,
): Promise<SavedProduct> {
  const product = await createProduct(
    api,
    { product: toProductInput(fields), baseUnit: fields.baseUnit, firstPack: toFirstPack(fields) },
    idempotencyKey,
  );
  const pack = defaultPack(product.packs);
  const missing: string[] = [];

  if (barcode) {
    const { failure } = await outcomeOf(() =>
      addBarcode(
        api,
        product.id,
        { code: barcode, kind: barcodeKind(barcode), packId: pack?.id },
        `${idempotencyKey}-barcode`,
      ),
    );
    if (failure) {
      const text = isUnanswered(failure) ? 'catalog.form.barcodeUnknown' : 'catalog.form.barcodeFailed';
      missing.push(t(text, { barcode, message: reasonOf(failure) }));
    }
  }

  const hasStock = branchId !== undefined && fields.openingPacks.trim() !== '';
  const { result: adjustment, failure } = hasStock
    ? await outcomeOf(() => addOpeningStock(t, api, branchId, product, { fields, idempotencyKey }))
    : { result: null, failure: null };
  if (failure) {
    const text = isUnanswered(failure) ? 'catalog.form.stockUnknown' : 'catalog.form.stockFailed';
    missing.push(t(text, { message: reasonOf(failure) }));
  }

  if (missing.length > 0) return { product, message: missing.join(' '), tone: 'error' };
  if (!adjustment) return { product, message: t('catalog.form.added') };
  const isIn = adjustment.status === 'Approved';
  return {
    product,
    message: t(isIn ? 'catalog.form.addedWithStock' : 'catalog.form.addedStockWaiting', {
      count: Number(fields.openingPacks),
      pack: pack?.name ?? '',
    }),
  };
}

/** In one sentence, where no field can show it. */
function reasonOf(failure: Error): string {
  return Object.values(fieldErrors(failure))[0] ?? formMessage(failure) ?? failure.message;
}

/** Puts the typed packs where the branch receives its goods. */
async function addOpeningStock(
  t: Translate,
  api: ApiClient,
  branchId: string,
  product: Product,
  { fields, idempotencyKey }: Pick<Beginning, 'fields' | 'idempotencyKey'>,
): Promise<StockAdjustment> {
  const pack = defaultPack(product.packs);
  const locations = (await fetchLocations(api, branchId)).filter(({ isActive }) => isActive);
  const location = receivingLocation(locations) ?? locations[0];
  if (!location || !pack) throw new Error(t('catalog.form.noLocation'));

  const line = {
    productId: product.id,
    locationId: location.id,
    quantity: Number(fields.openingPacks) * pack.unitsPerPack,
    batchId: null,
    newBatch: newBatchOf(fields, pack.id),
    note: null,
  };
  const request = { branchId, reason: 'OpeningStock' as const, notes: null, lines: [line] };
  return requestAdjustment(api, request, `${idempotencyKey}-stock`);
}

/*
 * Judges the opening stock typed for a new product and posts it as a stock adjustment. The check
 * works on the raw text and answers with messages by field; the posting step converts the same
 * text without checking it again, so the check has to pass first.
 */
import type { ApiClient } from '@/api/createApiClient';
import { requestAdjustment, type StockAdjustment } from '@/features/stock/adjustments/adjustment';
import { newBatchOf, newBatchProblems } from '@/features/stock/batches/batch';
import { fetchLocations, receivingLocation } from '@/features/stock/locations/location';
import { parseDecimal } from '@/format/typed';
import { message, type MessageDescriptor } from '@/i18n/message';
import type { Translate } from '@/i18n/translate';
import { newId } from '@/platform/newId';

import type { ProductFields } from './productFields';
import { defaultPack } from '../products/pack';
import type { Product } from '../products/product';

type OpeningField = 'openingPacks' | 'batchNumber' | 'expiry' | 'mrp';

export type OpeningErrors = Partial<Record<OpeningField, MessageDescriptor>>;

/** What is wrong with the stock that a new product begins with; without a quantity there is none. */
export function openingErrors(fields: Pick<ProductFields, OpeningField>): OpeningErrors {
  // A blank quantity means no opening stock, so batch details typed beside it are not judged
  // either.
  if (!fields.openingPacks.trim()) return {};
  // Text that gives no number becomes 0 and so fails the test below, just as "0" and "2.5" do,
  // while "3" passes.
  const packs = parseDecimal(fields.openingPacks) || 0;
  const isWhole = packs > 0 && Number.isInteger(packs);
  return {
    ...(!isWhole && { openingPacks: message('catalog.form.errOpeningPacks') }),
    ...newBatchProblems(fields),
  };
}

/** Puts the typed packs where the branch receives its goods. */
export async function addOpeningStock(
  t: Translate,
  api: ApiClient,
  branchId: string,
  product: Product,
  fields: Pick<ProductFields, OpeningField>,
): Promise<StockAdjustment> {
  const pack = defaultPack(product.packs);
  const locations = (await fetchLocations(api, branchId)).filter(({ isActive }) => isActive);
  // Inactive locations are already gone here, so neither the receiving location nor the fallback
  // to the first one can be a closed place.
  const location = receivingLocation(locations) ?? locations[0];
  if (!location || !pack) throw new Error(t('catalog.form.noLocation'));

  // Stock is counted in base units, not packs: 3 typed packs of 10 units give a quantity of 30.
  const line = {
    productId: product.id,
    locationId: location.id,
    quantity: Number(fields.openingPacks) * pack.unitsPerPack,
    batchId: null,
    newBatch: newBatchOf(fields, pack.id),
    note: null,
  };
  const request = { branchId, reason: 'OpeningStock' as const, notes: null, lines: [line] };
  return requestAdjustment(api, request, newId());
}

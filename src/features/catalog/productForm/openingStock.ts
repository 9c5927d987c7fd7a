import type { ApiClient } from '@/api/createApiClient';
import { newId } from '@/api/newId';
import { requestAdjustment, type StockAdjustment } from '@/features/stock/adjustments/adjustment';
import { fetchLocations } from '@/features/stock/locations/location';
import { expiryToIsoDate } from '@/format/dates';
import { parseDecimal } from '@/format/typed';
import { message, type MessageDescriptor } from '@/i18n/message';
import type { Translate } from '@/i18n/translate';

import type { ProductFields } from './productFields';
import { defaultPack, type Product } from '../products/product';

type OpeningField = 'openingPacks' | 'batchNumber' | 'expiry' | 'mrp';

export type OpeningErrors = Partial<Record<OpeningField, MessageDescriptor>>;

/** What is wrong with the stock that a new product begins with; without a quantity there is none. */
export function openingErrors(fields: Pick<ProductFields, OpeningField>): OpeningErrors {
  if (!fields.openingPacks.trim()) return {};
  const packs = parseDecimal(fields.openingPacks) || 0;
  const isWhole = packs > 0 && Number.isInteger(packs);
  const hasPrice = (parseDecimal(fields.mrp) || 0) > 0;
  return {
    ...(!isWhole && { openingPacks: message('catalog.form.errOpeningPacks') }),
    ...(!fields.batchNumber.trim() && { batchNumber: message('stock.adjust.errBatchNumber') }),
    ...(!expiryToIsoDate(fields.expiry) && { expiry: message('stock.adjust.errExpiry') }),
    ...(!hasPrice && { mrp: message('stock.adjust.errMrp') }),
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
  const location = locations.find(({ isDefaultReceiving }) => isDefaultReceiving) ?? locations[0];
  if (!location || !pack) throw new Error(t('catalog.form.noLocation'));

  const newBatch = {
    batchNumber: fields.batchNumber.trim(),
    expiryDate: expiryToIsoDate(fields.expiry) ?? '',
    manufactureDate: null,
    mrp: Number(fields.mrp),
    mrpPackId: pack.id,
  };
  const line = {
    productId: product.id,
    locationId: location.id,
    quantity: Number(fields.openingPacks) * pack.unitsPerPack,
    batchId: null,
    newBatch,
    note: null,
  };
  const request = { branchId, reason: 'OpeningStock' as const, notes: null, lines: [line] };
  return requestAdjustment(api, request, newId());
}

/*
 * Works out the quantity a product starts with on the bill. A draft in packs or base units wins;
 * otherwise the written quantity is tried, and failing that the field stays blank with a note
 * saying why.
 */
import { activePacks, defaultPack } from '@/features/catalog/products/pack';
import type { Product } from '@/features/catalog/products/product';
import { t } from '@/i18n/translate';

import type { ReadingDraftLine, ReadingLine } from './prescriptionReading';
import { writtenQuantity } from './prescriptionTexts';
import { orderedQuantity, ownUnit, type LineDraft } from '../lineReview/orderedQuantity';
import { UNIT_WORDS } from '../voiceOrder/orderWords';

/** How much of a product goes on the bill: the server's own quantity, else the written one. */
export function prescribedQuantity(
  product: Product,
  line: Pick<ReadingLine, 'quantity'> | null,
  draft: ReadingDraftLine | null,
): LineDraft {
  const packs = activePacks(product);
  const usual = defaultPack(packs);
  if (draft?.quantity != null && draft.quantityMode === 'Packs') {
    const pack = packs.find(({ id }) => id === draft.packId) ?? usual;
    // Reduced to this one pack, so that the quantity can't be counted in another.
    return orderedQuantity({ ...product, packs: pack ? [pack] : [] }, { quantity: draft.quantity });
  }
  if (draft?.quantity != null && draft.quantityMode === 'BaseUnits') {
    return orderedQuantity(product, { quantity: draft.quantity, unit: ownUnit(product) });
  }

  const leftOpen = (note: string): LineDraft => ({
    mode: 'pack',
    packId: usual?.id ?? null,
    quantity: '',
    note,
  });
  const written = line?.quantity;
  if (written?.value == null) return leftOpen(t('prescriptions.quantity.missing'));
  const unit = !written.unit || written.unit === 'unit' ? ownUnit(product) : written.unit;
  // "100 ml" of a syrup is one bottle, not a hundred.
  const isCountable = unit === ownUnit(product) || Object.hasOwn(UNIT_WORDS, unit);
  // "10" without a unit becomes 10 of the product's own unit. If a draft exists but fitted neither
  // mode above, the same 10 is only mentioned in the note.
  return !draft && written.value > 0 && isCountable
    ? orderedQuantity(product, { quantity: written.value, unit })
    : leftOpen(t('prescriptions.quantity.unmapped', { quantity: writtenQuantity(written) }));
}

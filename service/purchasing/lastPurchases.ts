import { latestFirst } from '@/features/purchasing/receipts/goodsReceipt';
import type { Rupees } from '@/format/money';

import type { Product } from '../catalog/product';
import { toPaise, toRupees } from '../money/amounts';
import type { State } from '../records/state';

/** With which bill a product came, and for how much a pack. */
interface Purchase {
  supplierId: string;
  packId: string;
  ratePerPack: Rupees;
  /** YYYY-MM-DD */
  date: string;
}

/** From whom a business last bought each of its products, at any branch; who no longer delivers is left out. */
export function lastPurchases(state: State, organizationId: string): ReadonlyMap<string, Purchase> {
  const purchases = new Map<string, Purchase>();
  const receipts = state.branches
    .where({ organizationId })
    .flatMap(({ id: branchId }) => state.receipts.where({ branchId, status: 'Posted' }))
    .filter(({ supplierId }) => state.suppliers.get(supplierId)?.isActive)
    .sort((a, b) => latestFirst(b, a));
  for (const { supplierId, supplierInvoiceDate: date, lines } of receipts) {
    for (const { productId, packId, ratePerPack, baseUnits, returnedUnits } of lines) {
      // What came free says neither what a pack costs nor who sells it; what went back whole may have been a mistake.
      const saysLittle = ratePerPack === 0 || returnedUnits >= baseUnits;
      if (saysLittle && purchases.has(productId)) continue;
      purchases.set(productId, { supplierId, packId, ratePerPack, date });
    }
  }
  return purchases;
}

/** The rate of the last purchase, worked out for the pack that is ordered now. */
export function rateFor(
  { packs }: Product,
  pack: Product['packs'][number],
  { packId, ratePerPack }: Purchase,
): Rupees {
  const bought = packs.find(({ id }) => id === packId);
  if (!bought || bought.id === pack.id) return ratePerPack;
  return toRupees(toPaise((ratePerPack * pack.unitsPerPack) / bought.unitsPerPack));
}

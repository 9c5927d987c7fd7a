import type { ExpiryStatus } from '@/features/stock/batches/batch';
import { addDays } from '@/format/days';

import { unitsIn } from '../catalog/pack';
import type { Product } from '../catalog/product';
import { priceOfUnits, toPaise } from '../money/amounts';

export interface Batch {
  id: string;
  productId: string;
  batchNumber: string;
  /** The last day on which it may be sold. */
  expiryDate: string;
  /** The pack that the prices are for. */
  packId: string;
  mrp: number;
  /** Below MRP; null when the business sells it at MRP only. */
  sellPrice: number | null;
  /**
   * What its pack was last bought for, without GST; null when nobody knows. It isn't rounded to the paisa: all packs
   * together cost what was paid for them.
   */
  cost: number | null;
}

/** How much of a batch lies at one place, in the product's base unit. */
export interface StockRow {
  id: string;
  branchId: string;
  locationId: string;
  productId: string;
  batchId: string;
  quantity: number;
}

export function expiryStatus(
  { expiryDate }: Pick<Batch, 'expiryDate'>,
  today: string,
  nearExpiryDays: number,
): ExpiryStatus {
  if (expiryDate < today) return 'Expired';
  return expiryDate <= addDays(today, nearExpiryDays) && nearExpiryDays > 0 ? 'NearExpiry' : 'Ok';
}

/** What some units of a batch sell for and have cost, in paise; the cost is null when nobody knows it. */
export function worthOfUnits(product: Product, { packId, mrp, cost }: Batch, units: number) {
  const worth = (packPaise: number) => priceOfUnits(units, packPaise, unitsIn(product, packId));
  // 11.67 rupees times 100 has to be 1167 paise, and no trifle less.
  const exactPaise = (rupees: number) => Number((rupees * 100).toFixed(6));
  return { atMrp: worth(toPaise(mrp)), atCost: cost === null ? null : worth(exactPaise(cost)) };
}

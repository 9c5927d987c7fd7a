/*
 * Ranks the products a branch sold in a period, by units or by value, and returns the first few as
 * report rows.
 */
import type { TopProductRow, TopSort } from '@/features/reports/topProducts/topProduct';

import { itemsSold } from './itemsSold';
import { toRupees } from '../money/amounts';
import type { State } from '../records/state';

interface TopQuestion {
  from: string;
  to: string;
  sortBy: TopSort;
  limit: number;
}

/** What a branch sells most of. */
export function topProductsAt(
  state: State,
  branchId: string,
  { sortBy, limit, ...period }: TopQuestion,
): TopProductRow[] {
  // Any sort other than 'quantity' ranks by value.
  const measure = sortBy === 'quantity' ? 'units' : 'paise';
  // Products without a positive amount go before the cut, so they take no place within the limit.
  return itemsSold(state, branchId, period)
    .filter((item) => item[measure] > 0)
    .sort((a, b) => b[measure] - a[measure])
    .slice(0, limit)
    .map(({ product, paise, units, bills }) => ({
      productId: product.id,
      name: product.name,
      salesValue: toRupees(paise),
      unitsSold: units,
      baseUnit: product.baseUnit,
      invoices: bills,
    }));
}

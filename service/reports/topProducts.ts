import type { TopProductRow, TopSort } from '@/features/reports/topProducts/topProduct';

import { itemsSold } from './itemsSold';
import { spanOf } from './span';
import { toRupees } from '../money/amounts';
import type { State } from '../records/state';
import type { Api } from '../server/api';
import type { Service } from '../server/service';

interface TopQuestion {
  from: string;
  to: string;
  sortBy: TopSort;
  limit: number;
}

export function topProductRoutes({ get }: Api, service: Service): void {
  get('/reports/top-products', 'reports.view', ({ branch, query }) => {
    const sortBy = query.sortBy === 'quantity' ? 'quantity' : 'value';
    const question = { ...spanOf(query, service), sortBy, limit: Number(query.limit ?? 10) } as const;
    return topProductsAt(service.state, branch.id, question);
  });
}

/** What a branch sells most of. */
export function topProductsAt(
  state: State,
  branchId: string,
  { sortBy, limit, ...span }: TopQuestion,
): TopProductRow[] {
  const measure = sortBy === 'quantity' ? 'units' : 'paise';
  return itemsSold(state, branchId, span)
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

import type { TopProductRow, TopSort } from '@/features/reports/topProducts/topProduct';
import { addDays } from '@/format/days';

import { toPaise, toRupees } from '../money/amounts';
import type { State } from '../records/state';
import type { Api } from '../server/api';
import type { Service } from '../server/service';
import { exact } from '../stock/lots';

interface TopQuestion {
  from: string;
  to: string;
  sortBy: TopSort;
  limit: number;
}

export function topProductRoutes({ get }: Api, { state }: Service): void {
  get('/reports/top-products', 'reports.view', ({ branch, query }) => {
    const { from = '', to = '', sortBy, limit = '10' } = query;
    const sorted = sortBy === 'quantity' ? 'quantity' : 'value';
    return topProductsAt(state, branch.id, { from, to, sortBy: sorted, limit: Number(limit) });
  });
}

/** What a branch sells most of. What came back is taken off. */
export function topProductsAt(
  state: State,
  branchId: string,
  { from, to, sortBy, limit }: TopQuestion,
): TopProductRow[] {
  const sold = new Map<string, { paise: number; units: number; bills: Set<string> }>();
  for (let day = from; day !== '' && day <= to; day = addDays(day, 1)) {
    for (const bill of state.invoices.where({ branchId, invoiceDate: day })) {
      if (bill.status !== 'Posted') continue;
      for (const { productId, net, baseUnits, returnedUnits } of bill.lines) {
        const row = sold.get(productId) ?? { paise: 0, units: 0, bills: new Set<string>() };
        const kept = baseUnits - returnedUnits;
        row.paise += Math.round((toPaise(net) * kept) / baseUnits);
        row.units = exact(row.units + kept);
        row.bills.add(bill.id);
        sold.set(productId, row);
      }
    }
  }
  const measure = sortBy === 'quantity' ? 'units' : 'paise';
  return [...sold]
    .sort(([, a], [, b]) => b[measure] - a[measure])
    .slice(0, limit)
    .map(([productId, { paise, units, bills }]) => {
      const product = state.products.get(productId);
      return {
        productId,
        name: product?.name ?? '',
        salesValue: toRupees(paise),
        unitsSold: units,
        baseUnit: product?.baseUnit ?? '',
        invoices: bills.size,
      };
    });
}

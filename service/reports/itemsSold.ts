import type { ReportRange } from '@/features/reports/periods/reportPeriod';

import { daysOf } from './reportPeriod';
import { billsAndReturns } from './salesByDay';
import type { Product } from '../catalog/product';
import { toPaise } from '../money/amounts';
import type { State } from '../records/state';
import { exactQuantity } from '../stock/quantity';

/** What was sold of a product in a period, less what came back in it. */
interface SoldItem {
  product: Product;
  /** In the base unit. */
  units: number;
  /** With GST. */
  paise: number;
  bills: number;
}

export function itemsSold(state: State, branchId: string, period: ReportRange): SoldItem[] {
  const sold = new Map<string, SoldItem>();
  function count(productId: string, units: number, net: number, bills: number): void {
    const product = state.products.get(productId);
    if (!product) return;
    const item = sold.get(productId) ?? { product, units: 0, paise: 0, bills: 0 };
    sold.set(productId, {
      product,
      units: exactQuantity(item.units + units),
      paise: item.paise + toPaise(net),
      bills: item.bills + bills,
    });
  }
  for (const day of daysOf(period)) {
    const { posted, returns } = billsAndReturns(state, branchId, day);
    for (const { lines } of posted) {
      const seen = new Set<string>();
      for (const { productId, baseUnits, net } of lines) {
        // A product from two batches has two lines on its bill.
        count(productId, baseUnits, net, seen.has(productId) ? 0 : 1);
        seen.add(productId);
      }
    }
    for (const { lines } of returns) {
      for (const { productId, units, net } of lines) count(productId, -units, -net, 0);
    }
  }
  return [...sold.values()];
}

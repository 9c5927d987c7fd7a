/*
 * Ranks products in the order they arrive, without sorting them, and prepares the texts and bar
 * length for each. The chosen sort decides whether units or rupees are measured.
 */
import { toFigure } from '@/charts/drawing/figures';
import { unitWord } from '@/features/catalog/products/unitTexts';
import { formatInr, formatQuantity } from '@/format/money';

import type { TopProductRow, TopSort } from './topProduct';

/** The best sellers as a ranked list; `bills` words how many bills each stands on. */
export function topRows(rows: readonly TopProductRow[], sortBy: TopSort, bills: (count: number) => string) {
  const measures = rows.map(({ unitsSold, salesValue }) =>
    toFigure(sortBy === 'quantity' ? unitsSold : salesValue),
  );
  // The 0 keeps an empty list from giving -Infinity. With measures 200 and 50 the fractions are 1
  // and 0.25.
  const longest = Math.max(0, ...measures);
  return rows.map(({ productId, name, baseUnit, invoices }, index) => {
    const measure = measures[index] ?? 0;
    const units = `${formatQuantity(measure)} ${unitWord(baseUnit, measure !== 1)}`;
    // The position serves as key for a row whose product id is empty.
    return {
      key: productId || String(index),
      productId,
      rank: index + 1,
      title: name,
      valueText: sortBy === 'quantity' ? units : formatInr(measure),
      caption: bills(invoices),
      fraction: longest > 0 ? measure / longest : 0,
    };
  });
}

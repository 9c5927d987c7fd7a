import type { PagedResult } from '@/components/lists/appendPage';

import type { ProductSummary } from '../products/product';

export type ProductFilter = 'all' | 'hsn' | 'rx' | 'inactive';

/** What narrows down the loaded products, and asks the server for no others. */
export const IS_SHOWN = {
  all: undefined,
  hsn: ({ incomplete }: ProductSummary) => incomplete,
  rx: ({ requiresPrescription }: ProductSummary) => requiresPrescription,
};

/** What the loaded products tell about the filters; all but the total only once every page is there. */
export function countProducts(
  { items, totalCount }: PagedResult<ProductSummary>,
  withInactive: boolean,
): Partial<Record<ProductFilter, number>> {
  const isWhole = items.length >= totalCount;
  if (withInactive) return isWhole ? { inactive: items.filter(({ isActive }) => !isActive).length } : {};
  if (!isWhole) return { all: totalCount };
  const active = items.filter(({ isActive }) => isActive);
  return {
    all: totalCount,
    hsn: active.filter(IS_SHOWN.hsn).length,
    rx: active.filter(IS_SHOWN.rx).length,
  };
}

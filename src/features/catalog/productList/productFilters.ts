import type { PagedResult } from '@/components/lists/appendPage';

import type { ProductSummary } from '../products/product';

export type ProductFilter = 'all' | 'hsn' | 'rx' | 'inactive';

/** "hsn" and "rx" narrow down what is loaded; only "inactive" asks the server for other products. */
const IS_SHOWN: Record<ProductFilter, (product: ProductSummary) => boolean> = {
  all: () => true,
  hsn: ({ incomplete }) => incomplete,
  rx: ({ requiresPrescription }) => requiresPrescription,
  inactive: ({ isActive }) => !isActive,
};

export function filterProducts(products: ProductSummary[], filter: ProductFilter): ProductSummary[] {
  return filter === 'all' ? products : products.filter(IS_SHOWN[filter]);
}

/** What the loaded products tell about the filters; all but the total only once every page is there. */
export function countProducts(
  { items, totalCount }: PagedResult<ProductSummary>,
  withInactive: boolean,
): Partial<Record<ProductFilter, number>> {
  const isWhole = items.length >= totalCount;
  if (withInactive) return isWhole ? { inactive: filterProducts(items, 'inactive').length } : {};
  if (!isWhole) return { all: totalCount };
  const active = items.filter(({ isActive }) => isActive);
  return {
    all: totalCount,
    hsn: filterProducts(active, 'hsn').length,
    rx: filterProducts(active, 'rx').length,
  };
}

import { useState } from 'react';

import type { PagedResult } from '@/components/lists/pagePaths';
import { saysTheSame } from '@/data/keepUnchanged';
import { ONLY_INACTIVE, useFilteredList } from '@/devices/search/FilteredList';

import type { ProductSummary } from '../products/product';

export type FilteredProducts = ReturnType<typeof useProductFilters>;

/** The product list under its search and filter, with the number of products that each filter would keep. */
export function useProductFilters() {
  const products = useFilteredList<ProductSummary, ProductFilter>(
    '/api/v1/catalog/products',
    USUAL_FILTER,
    (filter, term) => {
      const { query, isShown } = filter === 'inactive' ? ONLY_INACTIVE : { isShown: IS_SHOWN[filter] };
      return { query: { ...query, byEar: term !== '' }, isShown };
    },
  );
  const { query, shown } = products;
  const counts = query.data ? countProducts(query.data, shown.filter === 'inactive') : {};
  return { ...products, counts: useKnownCounts(shown.term, counts) };
}

/** The filters of the product list, in the order in which they are offered. */
export const PRODUCT_FILTERS = [
  { value: 'all', text: 'filterAll' },
  { value: 'hsn', text: 'filterHsn' },
  { value: 'rx', text: 'filterRx' },
  { value: 'inactive', text: 'filterInactive' },
] as const;

export type ProductFilter = (typeof PRODUCT_FILTERS)[number]['value'];

const USUAL_FILTER: ProductFilter = 'all';

/** What narrows down the loaded products, and asks the server for no others. */
const IS_SHOWN = {
  all: undefined,
  hsn: ({ incomplete }: ProductSummary) => incomplete,
  rx: ({ requiresPrescription }: ProductSummary) => requiresPrescription,
};

/** What the loaded products tell about the filters; all but the total only once every page is there. */
function countProducts(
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

type Counts<Filter extends string> = Partial<Record<Filter, number>>;

/**
 * The counts on a list's filter chips. One that can't be told now stays as it was last told for the same search.
 */
function useKnownCounts<Filter extends string>(search: string, told: Counts<Filter>): Counts<Filter> {
  const [known, setKnown] = useState({ search, counts: told });
  const counts = known.search === search ? { ...known.counts, ...told } : told;
  if (known.search !== search || !saysTheSame(known.counts, counts)) setKnown({ search, counts });
  return counts;
}

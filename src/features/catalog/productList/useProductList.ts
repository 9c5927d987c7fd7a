import { useState } from 'react';

import { pagePaths } from '@/components/lists/pagePaths';
import { useDebouncedValue } from '@/components/lists/useDebouncedValue';
import { useKnownCounts } from '@/components/lists/useKnownCounts';
import { usePagedList } from '@/components/lists/usePagedList';

import { countProducts, filterProducts, type ProductFilter } from './productFilters';
import type { ProductSummary } from '../products/product';

export type ProductList = ReturnType<typeof useProductList>;

/** The product list as the user has narrowed it down. */
export function useProductList() {
  const [search, setSearch] = useState('');
  const [filter, setFilter] = useState<ProductFilter>('all');
  const term = useDebouncedValue(search.trim());
  const includeInactive = filter === 'inactive';

  const products = usePagedList<ProductSummary>(
    pagePaths('/api/v1/catalog/products', { includeInactive, search: term }),
    [term, includeInactive],
  );
  const { data, switching } = products.query;
  const counts = useKnownCounts(term, data && !switching ? countProducts(data, includeInactive) : {});
  const loaded = data?.items ?? [];

  return {
    ...products,
    search,
    setSearch,
    /** What the rows on screen were searched for, once they are loaded. */
    term,
    filter,
    setFilter,
    counts,
    loaded,
    shown: filterProducts(loaded, filter),
    totalCount: data?.totalCount ?? 0,
  };
}

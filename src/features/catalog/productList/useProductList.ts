/*
 * Combines the filtered product list with the counts for its filter chips. Changing the filter or
 * the search term changes the request or the test for the loaded rows, and the counts follow from
 * the data that comes back.
 */
import { useKnownCounts } from '@/components/lists/useKnownCounts';
import { ONLY_INACTIVE, useFilteredList } from '@/devices/search/useFilteredList';

import { countProducts, IS_SHOWN, type ProductFilter } from './productFilters';
import type { ProductSummary } from '../products/product';

export type ProductList = ReturnType<typeof useProductList>;

/** The product list as the user has narrowed it down. */
export function useProductList() {
  const products = useFilteredList<ProductSummary, ProductFilter>(
    '/api/v1/catalog/products',
    'all',
    (filter, term) => {
      // Only 'inactive' brings a query of its own.
      const { query, isShown } = filter === 'inactive' ? ONLY_INACTIVE : { isShown: IS_SHOWN[filter] };
      return { query: { ...query, byEar: term !== '' }, isShown };
    },
  );
  const { query, shown } = products;
  // Without data there are no counts.
  const counts = query.data ? countProducts(query.data, shown.filter === 'inactive') : {};
  return { ...products, counts: useKnownCounts(shown.term, counts) };
}

import { useState } from 'react';

import { pagePaths } from '@/components/lists/pagePaths';
import { useDebouncedValue } from '@/components/lists/useDebouncedValue';
import { usePagedList } from '@/components/lists/usePagedList';

import type { SupplierSummary } from './supplier';

export type SupplierFilter = 'active' | 'inactive';

/** All suppliers, as the user has narrowed them down. */
export function useSupplierList() {
  const [search, setSearch] = useState('');
  const [filter, setFilter] = useState<SupplierFilter | null>(null);
  const term = useDebouncedValue(search.trim());
  const suppliers = usePagedList<SupplierSummary>(
    pagePaths('/api/v1/suppliers', { includeInactive: true, search: term }),
    [term],
  );

  const { items: loaded = [], totalCount = Infinity } = suppliers.query.data ?? {};
  const shownBy = (wanted: SupplierFilter) =>
    loaded.filter(({ isActive }) => isActive === (wanted === 'active'));

  return {
    ...suppliers,
    search,
    setSearch,
    /** What the rows on screen were searched for, once they are loaded. */
    term,
    filter,
    setFilter,
    loaded,
    shown: filter ? shownBy(filter) : loaded,
    totalCount,
    /** How many there are of a kind; not known before all are loaded. */
    countOf: (kind: SupplierFilter) => (loaded.length >= totalCount ? shownBy(kind).length : undefined),
  };
}

export type SupplierList = ReturnType<typeof useSupplierList>;

/*
 * Keeps the search text and filter of the library and turns them into a paged request. Typing
 * changes search at once, but the request follows the trimmed, debounced term, and a new term or
 * filter is a new list for usePagedList.
 */
import { useState } from 'react';

import { pagePaths } from '@/components/lists/pagePaths';
import { useDebouncedValue } from '@/components/lists/useDebouncedValue';
import { usePagedList } from '@/components/lists/usePagedList';

import type { DocumentKind, DocumentSummary } from '../document';

export type DocumentFilter = DocumentKind | 'all' | 'inactive';

/** The library, as the user has narrowed it down. */
export function useDocumentList() {
  const [search, setSearch] = useState('');
  const [filter, setFilter] = useState<DocumentFilter>('all');
  const term = useDebouncedValue(search.trim());
  const includeInactive = filter === 'inactive';
  // False for both 'all' and 'inactive', as neither is a document kind; any other filter passes
  // through as the kind itself.
  const kind = filter !== 'all' && !includeInactive && filter;
  const documents = usePagedList<DocumentSummary>(
    pagePaths('/api/v1/documents', { kind, includeInactive, search: term }),
    [filter, term],
  );

  // Until data arrives the list counts as empty. Under 'inactive' the request includes inactive
  // documents and shown drops the active ones, so shown can be shorter than loaded.
  const { items: loaded = [], totalCount = 0 } = documents.query.data ?? {};
  return {
    ...documents,
    search,
    setSearch,
    /** What the rows on screen were searched for, once they are loaded. */
    term,
    filter,
    setFilter,
    loaded,
    shown: includeInactive ? loaded.filter(({ isActive }) => !isActive) : loaded,
    totalCount,
  };
}

export type DocumentList = ReturnType<typeof useDocumentList>;

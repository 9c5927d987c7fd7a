/*
 * Chooses what an empty product list says: a search without matches comes first, then an empty
 * catalogue, then the text of the active filter. Where a search or filter is the cause, a button
 * undoes it.
 */
import { EmptyState } from '@/components/states/EmptyState';
import { useT } from '@/i18n/useLanguage';

import type { FilteredProducts, ProductFilter } from './useProductFilters';

/**
 * Typed over all filters except "all", so a newly added filter does not compile until it has an
 * entry here.
 */
const EMPTY: Record<
  Exclude<ProductFilter, 'all'>,
  { icon: string; text: 'hsnDone' | 'rxEmpty' | 'inactiveEmpty' }
> = {
  hsn: { icon: 'check-circle-outline', text: 'hsnDone' },
  rx: { icon: 'prescription', text: 'rxEmpty' },
  inactive: { icon: 'store-off-outline', text: 'inactiveEmpty' },
};

/** Why no product shows, and the way back to some. */
export function NoProducts({ products, canManage }: { products: FilteredProducts; canManage: boolean }) {
  const t = useT();
  const { loaded, isWhole, setFilter, setSearch } = products;
  const { term, filter } = products.shown;
  // The search is blamed only when nothing was loaded for it. If products were loaded but the
  // filter hides them, the filter's own text follows below.
  if (loaded.length === 0 && term) {
    return (
      <EmptyState
        icon="magnify-close"
        title={t('catalog.list.noMatchTitle')}
        body={t('catalog.list.noMatchBody')}
        actionLabel={t('catalog.list.clearSearch')}
        onAction={() => setSearch('')}
      />
    );
  }
  // Returning here also narrows the type, which makes the lookup in the table below valid.
  if (filter === 'all') {
    return (
      <EmptyState
        icon="pill"
        title={t('catalog.list.emptyTitle')}
        body={t(canManage ? 'catalog.list.emptyManage' : 'catalog.list.emptyView')}
      />
    );
  }
  const { icon, text } = EMPTY[filter];
  // An empty HSN list is good news, hence the success tone. It says that all is done only when the
  // whole list is loaded, and otherwise only that this holds so far.
  return (
    <EmptyState
      icon={icon}
      tone={filter === 'hsn' ? 'success' : undefined}
      title={t(`catalog.list.${text}Title`)}
      body={
        text === 'hsnDone'
          ? t(`catalog.list.hsnDone${isWhole ? 'All' : 'SoFar'}`)
          : t(`catalog.list.${text}Body`)
      }
      actionLabel={t('catalog.list.showAll')}
      onAction={() => setFilter('all')}
    />
  );
}

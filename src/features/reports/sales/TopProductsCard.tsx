/*
 * Draws the best sellers that the sales page has loaded, and lets the user change their order. The
 * card holds no state: the query and the chosen order come in as props, and a press on a chip goes
 * out through `onSort`, upon which the page loads again.
 */
import { AppCard } from '@/components/cards/AppCard';
import { FilterChips } from '@/components/lists/FilterChips';
import type { OptionalQuery } from '@/data/useOptionalQuery';
import { useT } from '@/i18n/useLanguage';

import { billCount, periodRange, type SalesPeriod } from './salesReport';
import type { TopProductRow, TopSort } from './topProduct';
import { TopProductsList } from './TopProductsList';

/** The best sellers, with the period and order for which they were loaded. */
export interface TopProducts {
  rows: TopProductRow[];
  sort: TopSort;
  period: SalesPeriod;
  /**
   * The day of the request, needed to work out again which dates `period` meant then.
   */
  today: string;
}

interface TopProductsCardProps {
  query: OptionalQuery<TopProducts>;
  /**
   * The order chosen now, which may be ahead of the one in `query.data`.
   */
  sort: TopSort;
  onSort: (sort: TopSort) => void;
}

/** The best sellers of a period. While another period loads, the card still names the one that it shows. */
export function TopProductsCard({ query, sort, onSort }: TopProductsCardProps) {
  const t = useT();
  const { status, data } = query;
  if (status === 'unavailable') return null;
  const scope = data && periodRange(t, data.period, data.today).scope;
  // If rows sorted by value are on show and the user presses units, the chip changes at once,
  // while subtitle and list stay with `value` until the new rows come. Before the first answer the
  // chosen order stands in.
  const shownSort = data?.sort ?? sort;
  return (
    <AppCard
      title={t('reports.sales.topTitle')}
      subtitle={
        scope &&
        t(shownSort === 'quantity' ? 'reports.sales.topByUnits' : 'reports.sales.topByValue', { scope })
      }
      testID="sales-top"
    >
      <FilterChips
        options={[
          { value: 'value', label: t('reports.sales.sortByValue') },
          { value: 'quantity', label: t('reports.sales.sortByUnits') },
        ]}
        value={sort}
        onChange={onSort}
        accessibilityLabel={t('reports.sales.topSort')}
        testID="sales-top-sort"
      />
      <TopProductsList
        query={query}
        rows={data?.rows ?? []}
        sort={shownSort}
        bills={(count) => billCount(t, count)}
        errorTitle={t('reports.sales.topError')}
        empty={{
          icon: 'trophy-outline',
          title: t('reports.sales.topEmptyTitle'),
          body: t('reports.sales.topEmptyBody'),
        }}
      />
    </AppCard>
  );
}

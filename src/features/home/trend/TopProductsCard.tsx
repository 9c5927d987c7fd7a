/*
 * Frames the list of best-selling products with a title and the chips that choose its order. The
 * parent holds `sort` and both queries; a tap on a chip goes up through `onSort` and comes back as
 * a new `sort`, which switches query and subtitle together. The list itself gets the whole query
 * along with the rows and texts.
 */
import { AppCard } from '@/components/cards/AppCard';
import { FilterChips } from '@/components/lists/FilterChips';
import type { OptionalQuery } from '@/data/useOptionalQuery';
import type { TopProductRow, TopSort } from '@/features/reports/sales/topProduct';
import { TopProductsList } from '@/features/reports/sales/TopProductsList';
import { useT } from '@/i18n/useLanguage';

interface TopProductsCardProps {
  byValue: OptionalQuery<TopProductRow[]>;
  byUnits: OptionalQuery<TopProductRow[]>;
  sort: TopSort;
  onSort: (sort: TopSort) => void;
  enterIndex: number;
}

/** What the branch has sold most of in the last month. */
export function TopProductsCard({ byValue, byUnits, sort, onSort, enterIndex }: TopProductsCardProps) {
  const t = useT();
  // Any order other than 'quantity' reads `byValue`.
  const query = sort === 'quantity' ? byUnits : byValue;
  // Without `byValue` the card is hidden in either order. If only `byUnits` is unavailable, it
  // disappears once units are chosen, and the chips go with it.
  if (byValue.status === 'unavailable' || query.status === 'unavailable') return null;
  return (
    <AppCard
      title={t('home.top.title')}
      subtitle={t(sort === 'quantity' ? 'home.top.subtitleUnits' : 'home.top.subtitleValue')}
      enterIndex={enterIndex}
      testID="home-top"
    >
      <FilterChips
        options={[
          { value: 'value', label: t('home.top.byValue') },
          { value: 'quantity', label: t('home.top.byUnits') },
        ]}
        value={sort}
        onChange={onSort}
        accessibilityLabel={t('home.top.sortA11y')}
        testID="home-top-sort"
      />
      <TopProductsList
        query={query}
        rows={query.data ?? []}
        sort={sort}
        bills={(count) => t('home.summary.bills', { count })}
        errorTitle={t('home.top.error')}
        empty={{ icon: 'chart-bar', title: t('home.top.emptyTitle'), body: t('home.top.emptyBody') }}
      />
    </AppCard>
  );
}

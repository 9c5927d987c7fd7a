/*
 * Shows the best-selling products as bars, ranked by value or by units. The parent owns both
 * queries and the chosen order; the chips only report a choice through `onSort`, and the new
 * `sort` then selects which query feeds the card. From there the query's status decides what
 * stands below the chips: an error with a retry, placeholders, an empty note or the bars.
 */
import { HorizontalBarList } from '@/charts/HorizontalBarList';
import { AppCard } from '@/components/cards/AppCard';
import { FilterChips } from '@/components/lists/FilterChips';
import { EmptyState } from '@/components/states/EmptyState';
import { ErrorState } from '@/components/states/ErrorState';
import { SkeletonBlock } from '@/components/states/SkeletonBlock';
import { SkeletonGroup } from '@/components/states/SkeletonGroup';
import type { OptionalQuery } from '@/data/useOptionalQuery';
import type { TopProductRow, TopSort } from '@/features/reports/topProducts/topProduct';
import { topRows } from '@/features/reports/topProducts/topRowsTexts';
import { useT } from '@/i18n/useLanguage';
import { openScreen } from '@/navigation/openScreen';
import { useAuth } from '@/session/useAuth';

interface TopProductsCardProps {
  /**
   * Both queries are handed in together, so each keeps its own status and data while the other one
   * is shown.
   */
  byValue: OptionalQuery<TopProductRow[]>;
  byUnits: OptionalQuery<TopProductRow[]>;
  sort: TopSort;
  onSort: (sort: TopSort) => void;
  enterIndex: number;
}

/**
 * Height of one placeholder bar; three of them stand in while the query is idle or loading.
 */
const ROW_HEIGHT = 36;

/** What the branch has sold most of in the last month. */
export function TopProductsCard({ byValue, byUnits, sort, onSort, enterIndex }: TopProductsCardProps) {
  // The hooks come before the early return below, since React needs them called in the same order
  // on every render.
  const t = useT();
  const { can } = useAuth();
  // `data` falls back to an empty list, so `topRows` can run before anything has arrived. `reload`
  // belongs to the chosen query, so a retry leaves the other one alone.
  const { status, data = [], reload } = sort === 'quantity' ? byUnits : byValue;
  // `byValue` is tested even when units are chosen: if it is unavailable the card goes away
  // altogether, whatever `byUnits` holds.
  if (byValue.status === 'unavailable' || status === 'unavailable') return null;

  // Worked out for every status, but drawn only when it is 'ready'. This keeps an empty list
  // during loading from passing for a month without sales.
  const rows = topRows(data, sort, (count) => t('home.summary.bills', { count }));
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
      {status === 'error' && (
        <ErrorState
          compact
          title={t('home.top.error')}
          retryVariant="text"
          retryLabel={t('home.top.retry')}
          onRetry={reload}
        />
      )}
      {(status === 'loading' || status === 'idle') && (
        <SkeletonGroup>
          <SkeletonBlock height={ROW_HEIGHT} />
          <SkeletonBlock height={ROW_HEIGHT} />
          <SkeletonBlock height={ROW_HEIGHT} />
        </SkeletonGroup>
      )}
      {status === 'ready' && rows.length === 0 && (
        <EmptyState
          compact
          icon="chart-bar"
          title={t('home.top.emptyTitle')}
          body={t('home.top.emptyBody')}
        />
      )}
      {status === 'ready' && rows.length > 0 && (
        <HorizontalBarList
          rows={rows}
          onPressRow={
            can('catalog.view')
              ? ({ productId }) => openScreen('ProductDetail', { id: productId })
              : undefined
          }
        />
      )}
    </AppCard>
  );
}

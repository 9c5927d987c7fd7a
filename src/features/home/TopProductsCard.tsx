/*
 * Loads and shows the branch's best-selling products, ranked by value or by units. A hook holds
 * the chosen order and both queries, and the card draws what the hook returns, so whoever calls
 * the hook can also tell whether the card will appear. The ranking by units is not requested until
 * somebody picks it.
 */
import { useState } from 'react';

import { AppCard } from '@/components/cards/AppCard';
import { FilterChips } from '@/components/lists/FilterChips';
import { useOptionalQuery } from '@/data/useOptionalQuery';
import { fetchTopProducts, USUAL_SORT, type TopSort } from '@/features/reports/sales/topProduct';
import { TopProductsList } from '@/features/reports/sales/TopProductsList';
import { addDays, todayIst } from '@/format/dates';
import { useNow } from '@/format/useNow';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

/**
 * Counted back from today, so with today itself the period spans 30 days.
 */
const TOP_BACK = 29;
const TOP_LIMIT = 5;

/**
 * The best sellers by value; by units once somebody asks for them. `pulls` counts how often the page was
 * refreshed.
 */
export function useTopProducts(pulls: number, enabled: boolean) {
  const { api, branch } = useAuth();
  const today = todayIst(useNow());
  const [sort, setSort] = useState(USUAL_SORT);
  // Once set, this stays true. Going back to value and then to units again therefore keeps the
  // units query enabled instead of switching it off and on.
  const [wantsUnits, setWantsUnits] = useState(false);

  const period = { branchId: branch?.branchId ?? '', from: addDays(today, -TOP_BACK), to: today };
  // Returns a function rather than starting a request, so the query hook decides when to fetch.
  const topBy = (sortBy: TopSort) => () => fetchTopProducts(api, { ...period, sortBy, limit: TOP_LIMIT });
  // Listing the day and the refresh count ties the result to both: a new day shifts the period,
  // and a pull on the page asks again.
  const byValue = useOptionalQuery(topBy('value'), [today, pulls], { enabled });
  const byUnits = useOptionalQuery(topBy('quantity'), [today, pulls], { enabled: enabled && wantsUnits });
  // The card follows whichever query matches the chosen order, including its loading and error
  // states.
  const query = sort === 'quantity' ? byUnits : byValue;

  return {
    sort,
    sortBy(next: TopSort) {
      setSort(next);
      // Set together with the order, so the units query is enabled in the same render that first
      // shows it.
      if (next === 'quantity') setWantsUnits(true);
    },
    query,
    isOffered: byValue.status !== 'unavailable' && query.status !== 'unavailable',
  };
}

interface TopProductsCardProps {
  top: ReturnType<typeof useTopProducts>;
  enterIndex: number;
}

/** What the branch has sold most of in the last month. */
export function TopProductsCard({ top, enterIndex }: TopProductsCardProps) {
  const t = useT();
  // The card goes away if the ranking by value is unavailable, or if the one now chosen is.
  const { sort, sortBy, query, isOffered } = top;
  if (!isOffered) return null;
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
        onChange={sortBy}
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

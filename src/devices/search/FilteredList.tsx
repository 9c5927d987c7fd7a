import { useState, type ReactElement } from 'react';

import type { ChoiceOption } from '@/components/fields/choiceOption';
import { FilterChips, useShownChoice } from '@/components/lists/FilterChips';
import { PagedFooter } from '@/components/lists/PagedFooter';
import { pagePaths, type ListFilters } from '@/components/lists/pagePaths';
import { RecordList } from '@/components/lists/RecordList';
import { usePagedList } from '@/components/lists/usePagedList';
import { useDebouncedValue } from '@/data/useDebouncedValue';

import { AppSearch } from './AppSearch';

interface FilteredListProps<Row extends { id: string }, Choice extends string> {
  list: ReturnType<typeof useFilteredList<Row, Choice>>;
  searchLabel: string;
  filterLabel: string;
  filters: readonly ChoiceOption<Choice>[];
  renderRow: (row: Row) => ReactElement;
  empty: ReactElement;
  /** What the list is of, in the plural. */
  noun: string;
  /** The button that adds a record. */
  fab?: ReactElement | false;
  /** The beginning of all its identifiers: "groups" for "groups-search". */
  testID: string;
}

/** A long list under a search field and one line of filters, read page by page. */
export function FilteredList<Row extends { id: string }, Choice extends string>({
  list,
  searchLabel,
  filterLabel,
  filters,
  noun,
  testID,
  ...records
}: FilteredListProps<Row, Choice>) {
  const { query, search, setSearch, filter, setFilter, shown } = list;
  return (
    <RecordList
      {...records}
      testID={`${testID}-screen`}
      query={query}
      filters={
        <>
          <AppSearch
            value={search}
            onChangeText={setSearch}
            placeholder={searchLabel}
            loading={query.switching}
            testID={`${testID}-search`}
          />
          <FilterChips
            scroll
            accessibilityLabel={filterLabel}
            options={filters}
            value={filter}
            onChange={setFilter}
            testID={`${testID}-filter`}
          />
        </>
      }
      listKey={`${shown.filter} ${shown.term}`}
      sections={[{ key: testID, items: shown.rows }]}
      keyOf={({ id }) => id}
      footer={<PagedFooter list={list} filtered={shown.isPart} noun={noun} testID={`${testID}-load-more`} />}
    />
  );
}

interface Narrowing<Row> {
  /** What the server is asked for. */
  query?: ListFilters;
  /** Which of the loaded rows are left, where the server gives more. */
  isShown?: (row: Row) => boolean;
}

/** Keeps only the inactive records, for lists that the server gives only together with the active ones. */
export const ONLY_INACTIVE: Narrowing<{ isActive: boolean }> = {
  query: { includeInactive: true },
  isShown: ({ isActive }) => !isActive,
};

/** A long list of the server as the user has narrowed it down, by a search and one choice. */
export function useFilteredList<Row extends { id: string }, Choice extends string>(
  path: string,
  first: Choice,
  narrowedBy: (choice: Choice, term: string) => Narrowing<Row>,
) {
  const [search, setSearch] = useState('');
  const [filter, setFilter] = useState(first);
  const term = useDebouncedValue(search.trim());
  const pathOf = pagePaths(path, { ...narrowedBy(filter, term).query, search: term });
  const pages = usePagedList<Row>(pathOf, [pathOf(1)]);

  const { data, switching } = pages.query;
  const shownTerm = useShownChoice(switching, term);
  const shownFilter = useShownChoice(switching, filter);
  const { isShown } = narrowedBy(shownFilter, shownTerm);
  const loaded = data?.items ?? [];
  return {
    ...pages,
    loadMore: () => pages.loadMore(isShown),
    search,
    setSearch,
    filter,
    setFilter: (chosen: Choice) => setFilter(chosen),
    /** All rows that the server has given so far. */
    loaded,
    isWhole: loaded.length >= (data?.totalCount ?? Infinity),
    /** What is on screen: until the rows of another search or filter have come, those of the one before. */
    shown: {
      rows: isShown ? loaded.filter(isShown) : loaded,
      isPart: Boolean(isShown),
      term: shownTerm,
      filter: shownFilter,
    },
  };
}

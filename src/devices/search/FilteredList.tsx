import type { ReactElement } from 'react';

import type { ChoiceOption } from '@/components/fields/choiceOption';
import { FilterChips } from '@/components/lists/FilterChips';
import { PagedFooter } from '@/components/lists/PagedFooter';
import { RecordList } from '@/components/lists/RecordList';

import { AppSearch } from './AppSearch';
import type { useFilteredList } from './useFilteredList';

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

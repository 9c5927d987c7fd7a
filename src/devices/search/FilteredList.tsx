import type { ReactElement } from 'react';

import type { ChoiceOption } from '@/components/fields/choiceOption';
import { FilterChips } from '@/components/lists/FilterChips';
import { ListHeaderFrame } from '@/components/lists/ListHeaderFrame';
import { PagedFooter } from '@/components/lists/PagedFooter';
import { sectionedList } from '@/components/lists/sectionedList';
import { DataScreen } from '@/components/states/DataScreen';

import { AppSearch } from './AppSearch';
import type { useFilteredList } from './useFilteredList';

interface FilteredListProps<Row extends { id: string }, Choice extends string> {
  list: ReturnType<typeof useFilteredList<Row, Choice>>;
  searchLabel: string;
  filterLabel: string;
  filters: readonly ChoiceOption<Choice>[];
  /** Where the server gives more than was chosen: which of its rows are shown. */
  isShown?: (row: Row) => boolean;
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
  isShown,
  renderRow,
  empty,
  noun,
  fab,
  testID,
}: FilteredListProps<Row, Choice>) {
  const { query, search, setSearch, term, filter, setFilter } = list;
  return (
    <DataScreen
      testID={`${testID}-screen`}
      query={query}
      refreshable
      contentGap={0}
      header={
        <ListHeaderFrame>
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
        </ListHeaderFrame>
      }
      fab={fab}
      listKey={`${filter} ${term}`}
      list={({ items }) =>
        sectionedList({
          sections: [{ key: testID, items: isShown ? items.filter(isShown) : items }],
          keyOf: ({ id }) => id,
          renderRow,
          empty,
          footer: (
            <PagedFooter list={list} filtered={Boolean(isShown)} noun={noun} testID={`${testID}-load-more`} />
          ),
        })
      }
    />
  );
}

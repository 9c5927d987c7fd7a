import type { ReactElement, ReactNode } from 'react';

import type { ScreenQuery } from '@/data/useScreenData';

import { ListHeaderFrame } from './ListHeaderFrame';
import { sectionedList, type SectionedListOptions } from './sectionedList';
import { useListEntrance } from './useListEntrance';
import { DataScreen } from '../states/DataScreen';

interface RecordListProps<Data, Row> extends Omit<SectionedListOptions<Row>, 'enter'> {
  query: ScreenQuery<Data>;
  /** What narrows the list down: it stays in its place above the rows. */
  filters?: ReactNode;
  /** What the rows on screen were narrowed to: another key begins at the top. */
  listKey?: string;
  /** The button that adds a record. */
  fab?: ReactElement | false;
  testID: string;
}

/** The screen or pane that lists records: search and filters above, the rows on cards by section. */
export function RecordList<Data, Row>({
  query,
  filters,
  listKey,
  fab,
  testID,
  ...list
}: RecordListProps<Data, Row>) {
  const enter = useListEntrance(query.data !== undefined);
  return (
    <DataScreen
      testID={testID}
      query={query}
      refreshable
      header={filters && <ListHeaderFrame>{filters}</ListHeaderFrame>}
      fab={fab}
      listKey={listKey}
      list={sectionedList({ ...list, enter })}
    />
  );
}

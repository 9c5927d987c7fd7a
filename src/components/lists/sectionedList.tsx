import type { ReactElement, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { spacing } from '@/theme/tokens';

import { sectionEntries, type ListEntry, type ListSection } from './listSections';
import { ListSegment } from './ListSegment';
import { SectionHeader } from './SectionHeader';
import type { useListEntrance } from './useListEntrance';
import type { ScreenList } from '../layout/ScreenBody';
import { FadeInView } from '../motion/FadeInView';

export interface SectionedListOptions<Item> {
  /** The sections of the list; those without rows aren't shown. */
  sections: readonly ListSection<Item>[];
  keyOf: (item: Item) => string;
  /** Draws the row alone; the card around the rows is there already. */
  renderRow: (item: Item) => ReactElement;
  /** From `useListEntrance`. */
  enter?: ReturnType<typeof useListEntrance>;
  /** Where the line above a row begins. */
  inset?: number | ((item: Item) => number);
  /** Scrolls with the rows, above the first section. */
  header?: ReactNode;
  empty?: ReactElement;
  footer?: ReactElement;
  listTestID?: string;
}

/** The `list` of a screen with any number of rows: a card for each section, its heading above it. */
export function sectionedList<Item>({
  sections,
  keyOf,
  renderRow,
  enter,
  inset,
  header,
  empty,
  footer,
  listTestID,
}: SectionedListOptions<Item>): ScreenList<ListEntry<Item>> {
  const entries = sectionEntries(
    sections.filter(({ items }) => items.length > 0),
    keyOf,
  );
  // Pieces of one section follow each other without a heading, and share its card.
  const isRow = (index: number) => entries[index]?.type === 'row';

  return {
    data: entries,
    keyExtractor: ({ key }) => key,
    renderItem: ({ item: entry, index }) => (
      <FadeInView enabled={false} {...enter?.(index)}>
        {entry.type === 'header' ? (
          <SectionHeader
            title={entry.title}
            subtitle={entry.subtitle}
            testID={entry.testID}
            style={[styles.heading, entry.first && styles.firstHeading]}
          />
        ) : (
          <ListSegment
            first={!isRow(index - 1)}
            last={!isRow(index + 1)}
            inset={typeof inset === 'function' ? inset(entry.item) : inset}
          >
            {renderRow(entry.item)}
          </ListSegment>
        )}
      </FadeInView>
    ),
    ListHeaderComponent: header ? <View style={styles.header}>{header}</View> : null,
    ListEmptyComponent: empty,
    ListFooterComponent: footer,
    testID: listTestID,
  };
}

const styles = StyleSheet.create({
  header: { gap: spacing.lg, paddingBottom: spacing.lg },
  heading: { marginTop: spacing.lg, marginBottom: spacing.sm },
  firstHeading: { marginTop: 0 },
});

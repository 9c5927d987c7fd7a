import type { ReactElement, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

export interface GridItem {
  key: string;
  content: ReactNode;
  isFullWidth?: boolean;
}

interface GridCellsProps {
  items: readonly GridItem[];
  columns: number;
  gap: number;
  rowGap: number;
  /** Cells grow to the height of the highest in their row. */
  stretch?: boolean;
}

/**
 * Cells of equal width that wrap into rows. They are all children of one view, so that an item keeps its
 * state when a turned tablet has room for another number of columns.
 */
export function GridCells({ items, columns, gap, rowGap, stretch = false }: GridCellsProps): ReactElement {
  return (
    <View
      style={[
        styles.rows,
        { marginHorizontal: -gap / 2, rowGap, alignItems: stretch ? 'stretch' : 'flex-start' },
      ]}
    >
      {items.map(({ key, content, isFullWidth = false }) => (
        <Cell key={key} columns={isFullWidth ? 1 : columns} gap={gap}>
          {content}
        </Cell>
      ))}
    </View>
  );
}

interface CellProps extends Pick<GridCellsProps, 'columns' | 'gap'> {
  children: ReactNode;
}

/** Drawn again only with what it holds: a form has many, and only one of them is typed into. */
function Cell({ columns, gap, children }: CellProps) {
  return <View style={{ width: share(columns), paddingHorizontal: gap / 2 }}>{children}</View>;
}

/** Rounded down, or three thirds would be more than the whole and the last of them would wrap. */
function share(columns: number): `${number}%` {
  return `${Math.floor(1e6 / columns) / 1e4}%`;
}

const styles = StyleSheet.create({
  rows: { flexDirection: 'row', flexWrap: 'wrap' },
});

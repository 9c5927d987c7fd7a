import { Children, isValidElement, type ReactNode } from 'react';
import { View, type StyleProp, type ViewStyle } from 'react-native';

import { spacing } from '@/theme/tokens';

import { GridCells } from './GridCells';
import { ColumnWidthContext, gridColumns, GridColumnsContext } from './gridColumns';
import { useLayoutWidth } from './useMeasured';
import { useResponsive } from './useResponsive';

interface ResponsiveGridProps {
  /** The items, or what gives them for a number of columns. */
  children?: ReactNode | ((grid: { columns: number }) => ReactNode);
  minItemWidth?: number;
  maxColumns?: number;
  /** The only numbers of columns that will do. */
  columns?: readonly number[];
  gap?: number;
  /** Width to assume until the grid is measured. */
  estimate?: number;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** Cards or tiles of equal size, as many side by side as have room. */
export function ResponsiveGrid({
  children,
  minItemWidth,
  maxColumns,
  columns: allowed,
  gap = spacing.md,
  estimate,
  style,
  testID,
}: ResponsiveGridProps) {
  const { fontScale } = useResponsive();
  const [width, measureWidth] = useLayoutWidth(estimate);
  const columns = gridColumns({ width, minItemWidth, maxColumns, gap, fontScale, allowed });
  const items = typeof children === 'function' ? children({ columns }) : children;

  return (
    <View onLayout={measureWidth} style={style} testID={testID}>
      <GridColumnsContext value={columns}>
        <ColumnWidthContext value={width / columns}>
          <GridCells
            items={Children.toArray(items)
              .filter(isValidElement)
              .map((item) => ({ key: String(item.key), content: item }))}
            columns={columns}
            gap={gap}
            rowGap={gap}
            stretch
          />
        </ColumnWidthContext>
      </GridColumnsContext>
    </View>
  );
}

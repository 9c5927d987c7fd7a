import { Fragment, isValidElement, type ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { layout, spacing } from '@/theme/tokens';

import { GridCells, type GridItem } from './GridCells';
import { gridColumns } from './gridColumns';
import { useLayoutWidth } from './useMeasured';
import { useResponsive } from './useResponsive';
import { useContainerPadding, useSurface } from './useSurface';

interface FormGridProps {
  /** The fields in reading order. */
  children?: ReactNode;
  /** At most this many columns. */
  columns?: number;
  minColumnWidth?: number;
  gap?: number;
  rowGap?: number;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** Form fields: one below the other on phones, side by side where there is room. */
export function FormGrid({
  children,
  columns: maxColumns = 2,
  minColumnWidth = 234,
  gap = spacing.md,
  rowGap = spacing.md,
  style,
  testID,
}: FormGridProps) {
  const { sizeClass, contentWidth, fontScale } = useResponsive();
  const surface = useSurface() ?? 'page';
  const containerPadding = useContainerPadding();
  const formWidth = Math.min(contentWidth, layout.formMaxWidth);
  const [width, measureWidth] = useLayoutWidth(formWidth - (surface === 'page' ? 0 : 2 * containerPadding));
  const columns =
    sizeClass === 'compact'
      ? 1
      : gridColumns({ width, minItemWidth: minColumnWidth, maxColumns, gap, fontScale });

  return (
    <View onLayout={measureWidth} style={style} testID={testID}>
      <GridCells items={fieldsOf(children)} columns={columns} gap={gap} rowGap={rowGap} />
    </View>
  );
}

/** Gives a wide field a whole row, with what belongs below it. */
FormGrid.Full = function FullRow({ children }: { children?: ReactNode }) {
  return <View style={styles.full}>{children}</View>;
};

/**
 * Fields that come together in a list or a fragment take places of their own. Each field is handed on as it is, and
 * not as the copy that React's own tool makes: a field that hasn't changed isn't drawn again.
 */
function fieldsOf(children: ReactNode, path = ''): GridItem[] {
  const fields: readonly ReactNode[] = Array.isArray(children) ? children : [children];
  return fields.flatMap((field, place) => {
    if (Array.isArray(field)) return fieldsOf(field, `${path}${place}/`);
    if (!isValidElement<{ children?: ReactNode }>(field)) return [];
    const key = `${path}${field.key === null ? place : `$${field.key}`}`;
    if (field.type === Fragment) return fieldsOf(field.props.children, `${key}/`);
    return { key, content: field, isFullWidth: field.type === FormGrid.Full };
  });
}

const styles = StyleSheet.create({ full: { gap: spacing.md } });

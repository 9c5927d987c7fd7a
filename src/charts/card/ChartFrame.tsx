import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Text } from '@/components/display/Text';
import { useContainerPadding } from '@/components/layout/useSurface';
import { useBillingPath } from '@/components/motion/BillingPath';
import { staggerDelay } from '@/components/motion/Stagger';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { ChartCardContext } from './useChartCard';
import { useChartWidth } from '../drawing/useChartWidth';

export interface ChartRoom {
  /** Of the chart. */
  width: number;
  /** Of the whole card, by which a chart chooses its form. */
  cardWidth: number;
}

export interface ChartFrameProps {
  /** A line above the chart, or an element. */
  summary?: ReactNode;
  legend?: ReactNode;
  /** What the chart says to a screen reader. */
  accessibilitySummary?: string;
  enterIndex?: number;
  /** The chart, or how it is made for the room that it has. */
  children?: ReactNode | ((room: ChartRoom) => ReactNode);
}

/** A chart between its summary and its legend; it learns here how wide it is and when to appear. */
export function ChartFrame({
  summary,
  legend,
  accessibilitySummary,
  enterIndex,
  children,
  values,
}: ChartFrameProps & { values?: ReactNode }) {
  const { colors } = useAppTheme();
  const isBilling = useBillingPath();
  const inset = useContainerPadding();
  const [width, measure] = useChartWidth();
  const entranceDelay = enterIndex === undefined || isBilling ? 0 : staggerDelay(enterIndex);

  return (
    <View onLayout={measure} style={styles.frame}>
      {typeof summary === 'string' ? (
        <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
          {summary}
        </Text>
      ) : (
        summary
      )}
      <ChartCardContext value={{ width, entranceDelay, accessibilitySummary }}>
        {typeof children === 'function' ? children({ width, cardWidth: width + 2 * inset }) : children}
      </ChartCardContext>
      {legend}
      {values}
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { gap: spacing.md },
});

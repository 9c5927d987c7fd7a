import type { ComponentProps, ReactNode } from 'react';
import { Animated, type ViewProps } from 'react-native';
import { Line } from 'react-native-svg';

import { Text } from '@/components/display/Text';
import { maxFontScale } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { useChartCard } from './useChartWidth';

interface ChartPictureProps extends ViewProps {
  /** Puts the figures into words, where neither the caller nor the card does. */
  spoken: () => string;
  /** The chart's opacity. */
  fade: Animated.Value;
  children: ReactNode;
}

/** A drawing that a screen reader takes as one picture with one text. */
export function ChartPicture({ accessibilityLabel, spoken, fade, style, ...view }: ChartPictureProps) {
  const card = useChartCard();
  return (
    <Animated.View
      accessible
      role="img"
      aria-label={accessibilityLabel ?? card?.accessibilitySummary ?? spoken()}
      style={[style, { opacity: fade }]}
      {...view}
    />
  );
}

/** The small texts around a drawing: its scale and the names under it. */
export function ChartText({ style, ...text }: ComponentProps<typeof Text>) {
  const { colors } = useAppTheme();
  return (
    <Text
      variant="labelMedium"
      numberOfLines={1}
      maxFontSizeMultiplier={maxFontScale.chart}
      {...text}
      style={[{ color: colors.onSurfaceVariant }, style]}
    />
  );
}

interface GridLinesProps {
  width: number;
  /** How far each line is from the top. */
  levels: readonly number[];
}

/** The level lines behind a drawing. They belong inside it. */
export function GridLines({ width, levels }: GridLinesProps) {
  const { colors, app } = useAppTheme();
  return levels.map((y) => (
    <Line
      key={y}
      x1={0}
      x2={width}
      y1={y}
      y2={y}
      stroke={colors.chartGrid}
      strokeWidth={app.chart.gridWidth}
    />
  ));
}

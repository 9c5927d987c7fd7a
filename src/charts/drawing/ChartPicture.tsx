import type { ReactNode } from 'react';
import { Animated, type ViewProps } from 'react-native';

import { useChartCard } from './useChartWidth';

interface ChartPictureProps extends ViewProps {
  /** Puts the figures into words, where neither the caller nor the card does. */
  spoken: () => string;
  /** The chart's opacity. */
  fade: Animated.Value;
  children: ReactNode;
}

/** One picture to a screen reader, whatever it is drawn from. */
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

import type { ComponentProps } from 'react';

import { Text } from '@/components/display/Text';
import { maxFontScale } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

/** The small words around a drawing: its scale and the names under it. */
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

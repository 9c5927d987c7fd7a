import type { ReactNode } from 'react';

import { Text } from '@/components/display/Text';
import { useResponsive } from '@/components/layout/useResponsive';
import { fitFontSize } from '@/format/fitText';
import { maxFontScale } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

interface RingFigureProps {
  variant: 'titleMedium' | 'labelLarge';
  /** The diameter of the hole. */
  room: number;
  /** The part of it that the figure should take. */
  share: number;
  /** The smallest font size to which a long figure shrinks. */
  floor: number;
  children: ReactNode;
}

/** The figure in the middle of a ring, small enough to fit. */
export function RingFigure({ variant, room, share, floor, children }: RingFigureProps) {
  const { fonts } = useAppTheme();
  const { fontScale } = useResponsive();
  const isText = typeof children === 'string' || typeof children === 'number';
  const fontSize = fitFontSize({
    text: isText ? String(children) : '',
    availableWidth: Math.max(0, room * share),
    base: fonts[variant].fontSize,
    floor,
    fontScale,
  });
  return (
    <Text
      variant={variant}
      numberOfLines={1}
      maxFontSizeMultiplier={maxFontScale.kpi}
      style={{
        // The width is an estimate, and a font that runs wider must not cut the figure.
        maxWidth: room,
        fontSize,
        lineHeight: Math.round(fontSize * 1.4),
        fontVariant: ['tabular-nums'],
        textAlign: 'center',
      }}
    >
      {children}
    </Text>
  );
}

import type { ReactNode } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { Svg } from 'react-native-svg';

import { Text } from '@/components/display/Text';
import { useResponsive } from '@/components/layout/useResponsive';
import { HIDDEN } from '@/components/motion/hidden';
import { fitFontSize } from '@/format/fitText';
import { maxFontScale } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { between } from '../drawing/useChartMotion';

interface RingProps {
  size: number;
  /** Runs from 0 to 1 while the ring turns into its place; null where nothing moves. */
  entrance: Animated.Value | null;
  /** The arcs. */
  children: ReactNode;
  center?: ReactNode;
}

/** A round drawing with words in its middle, which stay where they are while it enters. */
export function Ring({ size, entrance, children, center }: RingProps) {
  return (
    <View {...HIDDEN} style={{ width: size, height: size }}>
      <Animated.View style={entrance && turnIn(entrance)}>
        <Svg width={size} height={size}>
          {children}
        </Svg>
      </Animated.View>
      <View style={styles.center}>{center}</View>
    </View>
  );
}

function turnIn(entrance: Animated.Value) {
  const rotate = entrance.interpolate({ inputRange: [0, 1], outputRange: ['-90deg', '0deg'] });
  return { opacity: entrance, transform: [{ rotate }, { scale: between(entrance, 0.92) }] };
}

interface RingFigureProps {
  variant: 'titleMedium' | 'labelLarge';
  /** The diameter of the hole. */
  room: number;
  /** The part of the hole's diameter that the figure should take, from 0 to 1. */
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

const styles = StyleSheet.create({
  center: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
});

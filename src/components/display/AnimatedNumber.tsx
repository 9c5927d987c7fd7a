/*
 * Shows a formatted number that jumps straight to its new value while its opacity pulses from 0.4
 * back to 1.
 */
import type { ComponentProps } from 'react';
import { Animated, StyleSheet, type TextStyle } from 'react-native';

import { formatInr } from '@/format/money';

import { Text } from './Text';
import { splitPlacement } from '../layout/splitStyle';
import { usePulse } from '../motion/useMovingValue';

interface AnimatedNumberProps extends Omit<ComponentProps<typeof Text>, 'children' | 'ref'> {
  value: number;
  format?: (value: number) => string;
}

/** A figure that dims for a moment when it changes. */
export function AnimatedNumber({
  value,
  format = formatInr,
  variant = 'bodyLarge',
  style,
  ...text
}: AnimatedNumberProps) {
  const opacity = usePulse(value, { from: 0.4, to: 1, duration: 'fast' });
  // The caller's style is divided between two elements: placement goes to the animated wrapper,
  // the rest to the text, where it can override the figure style.
  const [placement, ownStyle] = splitPlacement<TextStyle>(style);
  return (
    <Animated.View style={[placement, { opacity }]}>
      <Text {...text} variant={variant} style={[styles.figure, ownStyle]}>
        {format(value)}
      </Text>
    </Animated.View>
  );
}

/**
 * Digits of equal width keep the figure from shifting sideways as it changes.
 */
const styles = StyleSheet.create({
  figure: { fontVariant: ['tabular-nums'] },
});

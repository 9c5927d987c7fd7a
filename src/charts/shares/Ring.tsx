import type { ReactNode } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { Svg } from 'react-native-svg';

import { HIDDEN } from '@/components/motion/hidden';

import { between } from '../drawing/growFrom';

interface RingProps {
  size: number;
  /** Turns the ring into its place. */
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

const styles = StyleSheet.create({
  center: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
});

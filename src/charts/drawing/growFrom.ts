import type { Animated } from 'react-native';

type Scale = Animated.Value | Animated.AnimatedInterpolation<number>;

/** Where growing starts. Not 0: Android can't scale up again what has no width at all. */
export const SCALE_FROM = 0.001;

/** A value that runs from 0 to 1, made to run between two other figures. */
export function between(value: Animated.Value, from: number, to = 1): Animated.AnimatedInterpolation<number> {
  return value.interpolate({ inputRange: [0, 1], outputRange: [from, to] });
}

/** The style of what grows out of the edge that it stands on; neither its layout nor its drawing changes. */
export function growFrom(edge: 'left' | 'bottom', scale: Scale) {
  return {
    transformOrigin: edge,
    transform: [edge === 'left' ? { scaleX: scale } : { scaleY: scale }],
  };
}

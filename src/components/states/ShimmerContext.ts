import { createContext } from 'react';
import type { Animated } from 'react-native';

/** The opacity that all blocks of a skeleton share, so that they pulse together. */
export const ShimmerContext = createContext<Animated.Value | null>(null);

/** Opacity of a block that doesn't pulse. */
export const RESTING_OPACITY = 0.75;

import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Animated, type EasingFunction } from 'react-native';

import { useBillingPath } from '@/components/motion/BillingPath';
import { useReducedMotion } from '@/components/motion/useMotion';
import { motion, timing, type DurationName } from '@/theme/motion';

import { useChartCard } from './useChartWidth';

interface ChartMotionOptions {
  animate?: boolean;
  /** The chart fades for a moment when this changes; see `dataKeyOf`. */
  dataKey?: string;
  delay?: number;
  duration?: DurationName | number;
  easing?: EasingFunction;
}

interface ChartMotion {
  /** Runs from 0 to 1 once, when the chart is first drawn; null where nothing moves. */
  entrance: Animated.Value | null;
  /** The chart's opacity. */
  fade: Animated.Value;
}

/** How long (ms) a chart waits for its card to appear. */
export const CHART_DELAY = 120;

const FADED = 0.4;

/** How every chart enters, and shows that its figures have changed. */
export function useChartMotion({
  animate = true,
  dataKey = '',
  delay,
  duration = 'chart',
  easing = motion.easing.emphasizedDecelerate,
}: ChartMotionOptions = {}): ChartMotion {
  const isBilling = useBillingPath();
  const reduced = useReducedMotion();
  const card = useChartCard();
  const isLive = animate && !isBilling && !reduced;
  const [entrance] = useState(() => (isLive ? new Animated.Value(0) : null));
  const [fade] = useState(() => new Animated.Value(1));
  const shownKey = useRef(dataKey);

  const enter = useEffectEvent((value: Animated.Value) =>
    timing(value, 1, { duration, easing, delay: delay ?? (card?.entranceDelay ?? 0) + CHART_DELAY, reduced }),
  );

  useEffect(() => {
    if (!entrance) return;
    const appearing = enter(entrance);
    appearing.start();
    return () => appearing.stop();
  }, [entrance]);

  useEffect(() => {
    if (shownKey.current === dataKey) return;
    shownKey.current = dataKey;
    if (!isLive) return;
    fade.setValue(FADED);
    const returning = timing(fade, 1, { duration: 'fast', reduced: false });
    returning.start();
    return () => {
      returning.stop();
      fade.setValue(1);
    };
  }, [dataKey, isLive, fade]);

  return { entrance: isLive ? entrance : null, fade };
}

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

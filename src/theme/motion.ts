import { Animated, Easing, LayoutAnimation, type EasingFunction } from 'react-native';

import { HAS_NATIVE_DRIVER } from '@/platform/hasNative';

const duration = {
  press: 100,
  fast: 150,
  normal: 220,
  slow: 320,
  sheet: 280,
  chart: 480,
  flash: 600,
  toast: 4000,
  toastLong: 6000,
  skeletonHalf: 900,
} as const;

export type DurationName = keyof typeof duration;

/** Durations (ms), curves, stagger and springs of everything that moves. */
export const motion = {
  duration,
  easing: {
    standard: Easing.bezier(0.2, 0, 0, 1),
    decelerate: Easing.bezier(0, 0, 0, 1),
    accelerate: Easing.bezier(0.3, 0, 1, 1),
    emphasizedDecelerate: Easing.bezier(0.05, 0.7, 0.1, 1),
    emphasizedAccelerate: Easing.bezier(0.3, 0, 0.8, 0.15),
    loop: Easing.inOut(Easing.quad),
  },
  /** Wait between two elements that enter one after another; it stops growing after `staggerMax`. */
  stagger: 40,
  staggerMax: 8,
  spring: {
    pressIn: { speed: 50, bounciness: 0 },
    pressOut: { speed: 20, bounciness: 4 },
    indicator: { stiffness: 300, damping: 26, mass: 1 },
    pop: { stiffness: 260, damping: 16, mass: 1 },
  },
};

/** Switches for tests and demos; the app itself never changes them. */
export const motionConfig = { forceReduced: false, layoutAnimations: true };

/** The system's reduced-motion setting for code outside components; the motion provider keeps it. */
export const motionState = { reduced: false };

interface MotionChoice {
  /** Overrules the system's setting for this call. */
  reduced?: boolean;
}

function isReduced(reduced: boolean | undefined): boolean {
  return motionConfig.forceReduced || (reduced ?? motionState.reduced);
}

interface TimingOptions extends MotionChoice {
  duration?: DurationName | number;
  easing?: EasingFunction;
  delay?: number;
}

/** Moves an animated value with the app's durations and curves, or sets it at once under reduced motion. */
export function timing(
  value: Animated.Value,
  toValue: number,
  { duration: length = 'normal', easing = motion.easing.standard, delay = 0, reduced }: TimingOptions = {},
): Animated.CompositeAnimation {
  if (isReduced(reduced)) return jump(value, toValue);
  return Animated.timing(value, {
    toValue,
    duration: typeof length === 'number' ? length : duration[length],
    easing,
    delay,
    useNativeDriver: HAS_NATIVE_DRIVER,
  });
}

/** Inside an endless loop it never reports its end, or the loop would spin without a pause. */
function jump(value: Animated.Value, toValue: number): Animated.CompositeAnimation {
  let waiting: Animated.EndCallback | undefined;
  const animation = {
    start(onEnd?: Animated.EndCallback, isLooping?: boolean) {
      value.setValue(toValue);
      if (isLooping) waiting = onEnd;
      else onEnd?.({ finished: true });
    },
    stop() {
      const onEnd = waiting;
      waiting = undefined;
      onEnd?.({ finished: false });
    },
    reset() {},
    // Composite animations call these on their members.
    _startNativeLoop() {},
    _isUsingNativeDriver: () => false,
  };
  return animation;
}

/** Animates the next change of layout, unless motion is reduced. */
export function animateLayout(speed: 'fast' | 'normal' = 'normal', { reduced }: MotionChoice = {}): void {
  if (!motionConfig.layoutAnimations || isReduced(reduced)) return;
  const fade = { type: LayoutAnimation.Types.easeInEaseOut, property: LayoutAnimation.Properties.opacity };
  LayoutAnimation.configureNext({
    duration: speed === 'fast' ? duration.fast : duration.normal,
    create: fade,
    update: { type: LayoutAnimation.Types.easeInEaseOut },
    delete: fade,
  });
}

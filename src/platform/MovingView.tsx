import { useEffect, useState } from 'react';
import { Animated, type EasingFunction, type ViewProps } from 'react-native';

/** The look of a view at one end of its movement; what is missing is as it is at rest. */
export interface Look {
  opacity?: number;
  scale?: number;
  translateX?: number;
  translateY?: number;
}

export interface MovingViewProps extends ViewProps {
  /** False leaves the view as its style says. */
  moving: boolean;
  from?: Look;
  to?: Look;
  /** From one look to the other, in milliseconds. */
  duration: number;
  delay?: number;
  easing: EasingFunction;
  /** Without end: from the beginning again, or back the way it came. */
  repeat?: 'again' | 'back';
}

/** Moves from one look to another, outside the app's own thread, so that a busy app doesn't hold it up. */
export function MovingView({
  moving,
  from = {},
  to = {},
  duration,
  delay = 0,
  easing,
  repeat,
  style,
  ...props
}: MovingViewProps) {
  const [progress] = useState(() => new Animated.Value(0));

  useEffect(() => {
    if (!moving) return;
    progress.setValue(0);
    const isReturning = repeat === 'back';
    const way = Animated.timing(progress, {
      toValue: 1,
      duration: isReturning ? 2 * duration : duration,
      easing: isReturning ? (share) => easing(share < 0.5 ? 2 * share : 2 - 2 * share) : easing,
      delay,
      useNativeDriver: true,
    });
    const movement = repeat ? Animated.loop(way) : way;
    movement.start();
    return () => movement.stop();
  }, [moving, progress, duration, delay, easing, repeat]);

  const between = (start: number, end: number) =>
    progress.interpolate({ inputRange: [0, 1], outputRange: [start, end] });
  const look = {
    opacity: between(from.opacity ?? 1, to.opacity ?? 1),
    transform: [
      { translateX: between(from.translateX ?? 0, to.translateX ?? 0) },
      { translateY: between(from.translateY ?? 0, to.translateY ?? 0) },
      { scale: between(from.scale ?? 1, to.scale ?? 1) },
    ],
  };
  return <Animated.View {...props} style={[style, moving && look]} />;
}

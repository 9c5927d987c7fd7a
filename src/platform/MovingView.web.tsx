/*
 * Works out the whole movement beforehand as keyframes and leaves playing them to the browser, so
 * the easing function isn't called while it runs.
 */
import { useLayoutEffect, useRef } from 'react';
import { View } from 'react-native';

import type { Look, MovingViewProps } from './MovingView';

/** How many frames draw any curve well enough. */
const PICTURES = 16;

export function MovingView({
  moving,
  from = AT_REST,
  to = AT_REST,
  duration,
  delay = 0,
  easing,
  repeat,
  ...props
}: MovingViewProps) {
  const ref = useRef<View>(null);

  // Runs before the browser paints, so the view doesn't flash at rest first.
  useLayoutEffect(() => {
    if (!moving) return;
    // 16 steps need 17 pictures, at 0, 1/16 and so on up to 1, to include both ends.
    const pictures = Array.from({ length: PICTURES + 1 }, (_, index) =>
      pictureAt(easing(index / PICTURES), from, to),
    );
    const movement = (ref.current as unknown as HTMLElement).animate(pictures, {
      duration,
      delay,
      fill: 'backwards',
      iterations: repeat ? Infinity : 1,
      direction: repeat === 'back' ? 'alternate' : 'normal',
    });
    return () => movement.cancel();
  }, [moving, from, to, duration, delay, easing, repeat]);

  return <View {...props} ref={ref} />;
}

/**
 * One shared object: a new default at each render would change the effect's dependencies and
 * restart the movement.
 */
const AT_REST: Look = {};

function pictureAt(progress: number, from: Look, to: Look): Keyframe {
  const between = (start: number, end: number) => start + (end - start) * progress;
  const x = between(from.translateX ?? 0, to.translateX ?? 0);
  const y = between(from.translateY ?? 0, to.translateY ?? 0);
  return {
    opacity: between(from.opacity ?? 1, to.opacity ?? 1),
    transform: `translate(${x}px, ${y}px) scale(${between(from.scale ?? 1, to.scale ?? 1)})`,
  };
}

import { useState } from 'react';

import { animateLayout } from '@/theme/motion';

import { useReducedMotion } from './useMotion';

/** Lets the layout move to its new place, not jump, whenever the value changes that it depends on. */
export function useLayoutChange(value: unknown, speed?: 'fast' | 'normal'): void {
  const reduced = useReducedMotion();
  const [shown, setShown] = useState(value);
  if (Object.is(shown, value)) return;
  // The platform must know of the animation before the new layout reaches it.
  setShown(value);
  animateLayout(speed, { reduced });
}

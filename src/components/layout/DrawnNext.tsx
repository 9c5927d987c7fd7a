import { useDeferredValue, useState, type ReactNode } from 'react';

import { useScreenFocused } from '@/navigation/useScreenFocused';

/**
 * Draws its content a moment after the rest of the screen, so that the screen shows sooner. Behind another
 * screen it waits.
 */
export function DrawnNext({ children }: { children: ReactNode }) {
  const isNext = useDeferredValue(true, false);
  const isInFront = useScreenFocused();
  const [isDrawn, setIsDrawn] = useState(false);
  if (isNext && isInFront && !isDrawn) setIsDrawn(true);
  return isDrawn && children;
}

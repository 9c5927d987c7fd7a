import { useDeferredValue, useState, type ReactNode } from 'react';

import { useScreenFocused } from '@/navigation/useScreenFocused';

/** What can follow a moment later: the screen around it is in sight first. Behind another screen it waits. */
export function DrawnNext({ children }: { children: ReactNode }) {
  const isNext = useDeferredValue(true, false);
  const isInFront = useScreenFocused();
  const [isDrawn, setIsDrawn] = useState(false);
  if (isNext && isInFront && !isDrawn) setIsDrawn(true);
  return isDrawn && children;
}

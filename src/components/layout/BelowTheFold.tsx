import { useDeferredValue, type ReactNode } from 'react';

/** What one scrolls down to on a phone. The top of the page is in sight before the rest is drawn. */
export function BelowTheFold({ children }: { children: ReactNode }) {
  return useDeferredValue(true, false) && children;
}

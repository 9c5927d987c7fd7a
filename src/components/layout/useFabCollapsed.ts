import { useSyncExternalStore } from 'react';

import type { ScrollPosition } from './createScrollPosition';
import { useResponsive } from './useResponsive';

/** Whether the floating button folds to its icon: on a phone, once the list has come to rest scrolled down. */
export function useFabCollapsed(position: ScrollPosition): boolean {
  const { sizeClass } = useResponsive();
  const restsScrolled = useSyncExternalStore(position.subscribe, position.restsScrolled);
  return sizeClass === 'compact' && restsScrolled;
}

import { useEffect, useEffectEvent } from 'react';

import { useScreenFocused } from '@/navigation/useScreenFocused';
import { NOBODY, takeScans, type ScanTaker } from '@/platform/scanTaker';

/** While its screen is in front, a search takes what a scanner types outside its field. */
export function useScansTaken(
  take: ScanTaker['take'],
  { isReady = true, focus = NOBODY.focus }: { isReady?: boolean; focus?: ScanTaker['focus'] } = {},
): void {
  const isTaking = useScreenFocused() && isReady;
  const takeNow = useEffectEvent(take);
  const focusNow = useEffectEvent(focus);
  useEffect(() => {
    if (isTaking) return takeScans({ take: (code) => takeNow(code), focus: () => focusNow() });
  }, [isTaking]);
}

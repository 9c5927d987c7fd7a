import { useEffect, useState } from 'react';

import { isScreenReaderEnabled, onScreenReaderChange } from '@/platform/accessibility';

/** The last known state, so that a chart that opens later is right from its first drawing. */
export const screenReaderState = { enabled: false };

/** Whether a screen reader is on. */
export function useScreenReader(): boolean {
  const [isEnabled, setIsEnabled] = useState(() => screenReaderState.enabled);

  useEffect(() => {
    let isShown = true;
    const store = (enabled: boolean) => {
      screenReaderState.enabled = enabled;
      if (isShown) setIsEnabled(enabled);
    };
    isScreenReaderEnabled().then(store, () => undefined);
    const unsubscribe = onScreenReaderChange(store);
    return () => {
      isShown = false;
      unsubscribe();
    };
  }, []);

  return isEnabled;
}

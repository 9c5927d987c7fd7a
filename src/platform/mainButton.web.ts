import { useEffect, type RefObject } from 'react';
import type { View } from 'react-native';

import { TIME_TO_SEE_MS } from './createPressMemory';
import { isBehindDialog } from './dialog.web';

/**
 * Lets Ctrl+Enter press the button from anywhere on its page or in its dialog. The button's tooltip says so.
 */
export function useMainButton(button: RefObject<View | null>): void {
  useEffect(() => {
    const element = button.current as unknown as HTMLElement | null;
    if (!element) return;
    element.setAttribute('title', 'Ctrl+Enter');
    const shownAt = performance.now();
    const onKey = (event: KeyboardEvent) => {
      const isMeant = event.key === 'Enter' && (event.ctrlKey || event.metaKey) && !event.repeat;
      // What has just opened isn't confirmed unseen by keys that are pressed twice.
      if (!isMeant || event.timeStamp - shownAt < TIME_TO_SEE_MS) return;
      if (isBehindDialog(element) || !element.checkVisibility({ visibilityProperty: true })) return;
      event.preventDefault();
      event.stopImmediatePropagation();
      element.click();
    };
    window.addEventListener('keydown', onKey, { capture: true });
    return () => window.removeEventListener('keydown', onKey, { capture: true });
  }, [button]);
}

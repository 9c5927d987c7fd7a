import { useState, type ReactNode } from 'react';

import { BottomCoverContext, BottomInsetContext } from './useBottomCover';
import { useKeyboardVisible } from './useKeyboard';
import { useSafeInsets } from './useResponsive';

/** Measures what covers the bottom of the window, so that toasts stand above it. */
export function BottomInsetProvider({ children }: { children: ReactNode }) {
  const keyboard = useKeyboardVisible();
  const safe = useSafeInsets();
  const [covered, setCovered] = useState(0);
  const [register] = useState(() => createRegister(setCovered));
  // A keyboard stands on the system's own bar, which its height leaves out.
  const inset = covered + (keyboard.height > 0 ? keyboard.height + safe.bottom : 0);
  return (
    <BottomCoverContext value={register}>
      <BottomInsetContext value={inset}>{children}</BottomInsetContext>
    </BottomCoverContext>
  );
}

/** Bars overlap each other, so the highest one counts, not their sum. */
function createRegister(onChange: (covered: number) => void) {
  const bars = new Map<number, number>();
  const modals = new Map<number, number>();
  let nextNumber = 0;
  const report = () => onChange(Math.max(0, ...(modals.size > 0 ? modals : bars).values()));

  return (height: number, isModal = false) => {
    const heights = isModal ? modals : bars;
    const number = nextNumber++;
    heights.set(number, Number.isFinite(height) ? height : 0);
    report();
    return () => {
      if (heights.delete(number)) report();
    };
  };
}

import { createContext, use } from 'react';

interface BottomInset {
  /** How much of the window's bottom is covered by bars, buttons and the keyboard. */
  inset: number;
  /**
   * Registers the whole height that something covers, measured from the bottom edge; answers how to undo it.
   * Under a dialog or sheet the bars of the screen don't count.
   */
  register: (height: number, isModal?: boolean) => () => void;
}

/** For what is kept but not seen: it may register as it likes. */
export const NOTHING_COVERED: BottomInset = { inset: 0, register: () => () => {} };

export const BottomInsetContext = createContext(NOTHING_COVERED);

export function useBottomInset(): BottomInset {
  return use(BottomInsetContext);
}

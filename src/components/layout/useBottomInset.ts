import { createContext, use } from 'react';

interface BottomInset {
  /** How much of the window's bottom is covered by bars, buttons and the keyboard. */
  inset: number;
  /** Registers the whole height that something covers, measured from the bottom edge; answers how to undo it. */
  register: (height: number) => () => void;
}

export const BottomInsetContext = createContext<BottomInset>({ inset: 0, register: () => () => {} });

export function useBottomInset(): BottomInset {
  return use(BottomInsetContext);
}

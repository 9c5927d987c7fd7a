import { createContext, use } from 'react';

/** How much of the window's bottom is covered by bars, buttons and the keyboard. */
export const BottomInsetContext = createContext(0);

export function useBottomInset(): number {
  return use(BottomInsetContext);
}

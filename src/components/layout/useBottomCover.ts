import { createContext, use, useEffect } from 'react';

import { useScreenFocused } from '@/navigation/useScreenFocused';

/**
 * Registers the whole height that something covers, measured from the bottom edge; answers how to undo it.
 * Under a dialog or sheet the bars of the screen don't count.
 */
type RegisterCover = (height: number, isModal?: boolean) => () => void;

/** For screens that are kept but not seen: what they register covers nothing. */
export const COVERS_NOTHING: RegisterCover = () => () => {};

/**
 * Registers something that covers the bottom of the window. The value never changes, so nobody is drawn again
 * for it.
 */
export const BottomCoverContext = createContext(COVERS_NOTHING);

/**
 * Lets toasts stand above something at the bottom of the window while its screen is in front. The height is
 * measured from the window's edge; 0 covers nothing. An open dialog or sheet lies over all bars.
 */
export function useBottomCover(height: number, isModal = false): void {
  const register = use(BottomCoverContext);
  const isInFront = useScreenFocused();

  useEffect(() => {
    if (isInFront && (height > 0 || isModal)) return register(height, isModal);
  }, [isInFront, height, isModal, register]);
}

/** How much of the window's bottom is covered by bars, buttons and the keyboard. */
export const BottomInsetContext = createContext(0);

export function useBottomInset(): number {
  return use(BottomInsetContext);
}

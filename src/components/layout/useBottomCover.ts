import { useEffect } from 'react';

import { useScreenFocused } from '@/navigation/useScreenFocused';

import { useBottomInset } from './useBottomInset';

/**
 * Lets toasts stand above something at the bottom of the window while its screen is in front. The height is
 * measured from the window's edge; 0 covers nothing. An open dialog or sheet lies over all bars.
 */
export function useBottomCover(height: number, isModal = false): void {
  const { register } = useBottomInset();
  const isInFront = useScreenFocused();

  useEffect(() => {
    if (isInFront && (height > 0 || isModal)) return register(height, isModal);
  }, [isInFront, height, isModal, register]);
}

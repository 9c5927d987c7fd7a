import { useEffect } from 'react';

import { useScreenFocused } from '@/navigation/useScreenFocused';

import { useBottomInset } from './useBottomInset';

/**
 * Lets toasts stand above something at the bottom of the window while its screen is in front. The height is
 * measured from the window's edge; 0 covers nothing.
 */
export function useBottomCover(height: number): void {
  const { register } = useBottomInset();
  const isInFront = useScreenFocused();

  useEffect(() => {
    if (isInFront && height > 0) return register(height);
  }, [isInFront, height, register]);
}

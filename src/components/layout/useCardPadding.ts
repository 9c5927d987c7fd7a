import { layout } from '@/theme/tokens';

import { useResponsive } from './useResponsive';

/** How far a card's content stands from its edges. */
export function useCardPadding(): number {
  const { sizeClass } = useResponsive();
  return sizeClass === 'compact' ? layout.cardPaddingPhone : layout.cardPaddingTablet;
}

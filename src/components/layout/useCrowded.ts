import { useResponsive } from './useResponsive';

/** At the normal text size. */
const CROWDED_WIDTH = 200;

/** Whether there is room for words only, as in the largest letters: badges and icons beside them give way. */
export function useCrowded(): boolean {
  const { contentWidth, fontScale } = useResponsive();
  return contentWidth / fontScale < CROWDED_WIDTH;
}

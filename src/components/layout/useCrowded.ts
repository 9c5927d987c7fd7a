import { useResponsive } from './useResponsive';

/** At the normal text size. */
const CROWDED_WIDTH = 200;

/** Whether words need all the width there is, so that a badge beside them, which only repeats them, gives way. */
export function useCrowded(): boolean {
  const { contentWidth, fontScale } = useResponsive();
  return contentWidth / fontScale < CROWDED_WIDTH;
}

import { useResponsive } from '../layout/useResponsive';

/** At the normal text size. */
const TIGHT_WIDTH = 300;

/** Whether the words of a row need all of its width, so that an amount goes below them. */
export function useTightRows(): boolean {
  const { contentWidth, fontScale } = useResponsive();
  return contentWidth / fontScale < TIGHT_WIDTH;
}

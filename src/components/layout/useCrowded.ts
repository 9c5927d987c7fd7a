import { useResponsive } from './useResponsive';

/** At the normal text size. */
const CROWDED_WIDTH = 200;

/** Whether there is room for words only, as in the largest letters: badges and icons beside them give way. */
export function useCrowded(): boolean {
  const { contentWidth, fontScale } = useResponsive();
  return contentWidth / fontScale < CROWDED_WIDTH;
}

const ROOMY_WIDTH = 480;

/** Whether rows have room for extras: a chevron, whole words in place of short ones. */
export function useRoomyRows(): boolean {
  return useResponsive().contentWidth >= ROOMY_WIDTH;
}

import { useResponsive } from './useResponsive';

/** With less width than this, at the normal text size, there is room for words only. */
const CROWDED_WIDTH = 200;

/** Whether letters are so large that there is room for words only, without badges and icons beside them. */
export function useCrowded(): boolean {
  const { contentWidth, fontScale } = useResponsive();
  return contentWidth / fontScale < CROWDED_WIDTH;
}

const ROOMY_WIDTH = 480;

/** Whether rows have room for extras: a chevron, whole words in place of short ones. */
export function useRoomyRows(): boolean {
  return useResponsive().contentWidth >= ROOMY_WIDTH;
}

import { useResponsive } from '../layout/useResponsive';

const ROOMY_WIDTH = 480;

/** Whether rows have room for extras: a chevron, whole words in place of short ones. */
export function useRoomyRows(): boolean {
  return useResponsive().contentWidth >= ROOMY_WIDTH;
}

import { useResponsive } from '../layout/useResponsive';

const ROOMY_WIDTH = 480;

/** Whether rows have room for more than the essentials. */
export function useRoomyRows(): boolean {
  return useResponsive().contentWidth >= ROOMY_WIDTH;
}

import { useRoomyRows } from './useRoomyRows';
import { useResponsive } from '../layout/useResponsive';

/** At the normal text size. */
const TIGHT_WIDTH = 300;

/** Whether the words of a row need all of its width, so that an amount goes below them. */
export function useTightRows(wordy?: boolean): boolean {
  const { contentWidth, fontScale } = useResponsive();
  const isRoomy = useRoomyRows();
  const isNarrow = contentWidth / fontScale < TIGHT_WIDTH;
  return wordy === undefined ? isNarrow : wordy && (isNarrow || !isRoomy);
}

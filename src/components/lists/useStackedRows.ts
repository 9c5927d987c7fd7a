import { useRoomyRows } from './useRoomyRows';
import { useResponsive } from '../layout/useResponsive';

/** At the normal text size. */
const STACKED_WIDTH = 300;

/** Whether an amount stands below the words of its row, which need all of the width. */
export function useStackedRows(wordy?: boolean): boolean {
  const { contentWidth, fontScale } = useResponsive();
  const isRoomy = useRoomyRows();
  const isNarrow = contentWidth / fontScale < STACKED_WIDTH;
  return wordy === undefined ? isNarrow : wordy && (isNarrow || !isRoomy);
}

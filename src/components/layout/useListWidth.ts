import { layout } from '@/theme/tokens';

import { usePane } from './usePane';

/** How wide a column of rows gets: beside the list of its records it fills the pane. */
export function useListWidth(): number {
  return usePane() === 'detail' ? layout.maxContentWidth : layout.listMaxWidth;
}

import type { ReactNode } from 'react';

import { GridColumnsContext } from './useGridColumns';

/** For a card's content: the card fills the grid's cell, what stands in the card does not. */
export function GridCellReset({ children }: { children: ReactNode }) {
  return <GridColumnsContext value={0}>{children}</GridColumnsContext>;
}

import type { ReactNode } from 'react';

import { gridColumns } from './gridColumns';
import { ResponsiveGrid } from './ResponsiveGrid';

/** Three figures and one below them would look like an accident. */
const COLUMNS = [4, 2, 1];
const MIN_FIGURE_WIDTH = 150;

/** The key figures of a report. */
export function KpiGrid({ children }: { children?: ReactNode }) {
  return (
    <ResponsiveGrid columns={COLUMNS} minItemWidth={MIN_FIGURE_WIDTH}>
      {children}
    </ResponsiveGrid>
  );
}

/** How many columns of key figures fit, for text that is at least of normal size. */
export function kpiColumns(width: number, fontScale = 1): number {
  return gridColumns({
    width,
    fontScale: Math.max(1, fontScale),
    minItemWidth: MIN_FIGURE_WIDTH,
    allowed: COLUMNS,
  });
}

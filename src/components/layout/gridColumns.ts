import { createContext, use } from 'react';

interface GridRoom {
  width: number;
  /** Smallest width of a column at the normal text size. */
  minItemWidth?: number;
  maxColumns?: number;
  gap?: number;
  fontScale?: number;
  /** The only counts that will do: `[4, 2, 1]` never gives 3. */
  allowed?: readonly number[];
}

/** Beyond this, larger text wraps instead of asking for still wider columns. */
const LARGEST_FONT_SCALE = 2;

/** How many columns fit side by side; larger text gets fewer, wider ones. */
export function gridColumns({
  width,
  minItemWidth = 152,
  maxColumns = 4,
  gap = 12,
  fontScale = 1,
  allowed = [],
}: GridRoom): number {
  const itemWidth = minItemWidth * Math.min(fontScale || 1, LARGEST_FONT_SCALE);
  const fitting = Math.max(1, Math.min(maxColumns, Math.floor((width + gap) / (itemWidth + gap))));
  if (allowed.length === 0) return fitting;
  return Math.max(1, ...allowed.filter((count) => count <= fitting));
}

/** Columns of the grid in whose cell this stands; 0 outside a grid. */
export const GridColumnsContext = createContext(0);

/** How wide the grid's columns are. */
export const ColumnWidthContext = createContext(0);

export function useGridColumns(): number {
  return use(GridColumnsContext);
}

/**
 * Whether the component stands in a cell of a grid, and so should grow to the height of its neighbours in the
 * row.
 */
export function useInGridCell(): boolean {
  return useGridColumns() > 0;
}

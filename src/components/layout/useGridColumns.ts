import { createContext, use } from 'react';

/** Columns of the grid in whose cell this stands; 0 outside a grid. */
export const GridColumnsContext = createContext(0);

/** How wide the grid's columns are. */
export const ColumnWidthContext = createContext(0);

export function useGridColumns(): number {
  return use(GridColumnsContext);
}

/** Whether this should grow to the height of its neighbours in a grid's row. */
export function useInGridCell(): boolean {
  return useGridColumns() > 0;
}

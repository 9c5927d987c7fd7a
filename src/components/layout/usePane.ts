import { createContext, use } from 'react';

/** One side of a two-pane layout. */
export interface Pane {
  name: 'list' | 'detail';
  width: number;
  gutter: number;
}

export const PaneContext = createContext<Pane | null>(null);

/** Which pane of a two-pane layout this stands in, if any. */
export function usePane(): Pane['name'] | undefined {
  return use(PaneContext)?.name;
}

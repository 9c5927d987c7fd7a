import { createContext, use } from 'react';

import { spacing } from '@/theme/tokens';

export const ContainerPaddingContext = createContext<number>(spacing.lg);

/** Side padding of the enclosing card, sheet or page; rows cancel it to run from edge to edge. */
export function useContainerPadding(): number {
  return use(ContainerPaddingContext);
}

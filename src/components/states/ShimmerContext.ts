import { createContext } from 'react';

/** Whether the blocks of a skeleton pulse; they begin at once, and so pulse together. */
export const ShimmerContext = createContext(false);

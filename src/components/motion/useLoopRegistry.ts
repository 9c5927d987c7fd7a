/*
 * Passes a loop registry down through context; the hook answers null where no provider stands
 * above.
 */
import { createContext, use } from 'react';

import type { LoopRegistryRecord } from './createLoopRegistry';

export const LoopRegistryContext = createContext<LoopRegistryRecord | null>(null);

export function useLoopRegistry(): LoopRegistryRecord | null {
  return use(LoopRegistryContext);
}

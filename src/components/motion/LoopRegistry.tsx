import { use, useState, type ReactNode } from 'react';

import { createLoopRegistry } from './createLoopRegistry';
import { LoopRegistryContext } from './useLoopRegistry';

interface LoopRegistryProps {
  /** Use the registry above, when there is one: two panes are one screen. */
  share?: boolean;
  children: ReactNode;
}

/** Lets one looping animation run at a time below it. */
export function LoopRegistry({ share = false, children }: LoopRegistryProps) {
  const above = use(LoopRegistryContext);
  const [own] = useState(createLoopRegistry);
  return <LoopRegistryContext value={(share && above) || own}>{children}</LoopRegistryContext>;
}

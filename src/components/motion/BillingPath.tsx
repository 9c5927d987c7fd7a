import type { ReactNode } from 'react';

import { BillingPathContext } from './useBillingPath';

/** Marks the screens where a cashier has people waiting. */
export function BillingPath({ children }: { children: ReactNode }) {
  return <BillingPathContext value={true}>{children}</BillingPathContext>;
}

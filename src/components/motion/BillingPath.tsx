import { createContext, use, type ReactNode } from 'react';

export const BillingPathContext = createContext(false);

/** Whether this stands where a cashier has people waiting; nothing moves there for decoration. */
export function useBillingPath(): boolean {
  return use(BillingPathContext);
}

/** Marks the screens where a cashier has people waiting. */
export function BillingPath({ children }: { children: ReactNode }) {
  return <BillingPathContext value={true}>{children}</BillingPathContext>;
}

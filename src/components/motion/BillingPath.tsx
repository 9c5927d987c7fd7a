import { createContext, use, type ReactNode } from 'react';

export const BillingPathContext = createContext(false);

/**
 * Whether a component stands on a screen where people wait at the counter: nothing moves there for
 * decoration.
 */
export function useBillingPath(): boolean {
  return use(BillingPathContext);
}

/** Marks the screens where a cashier has people waiting. */
export function BillingPath({ children }: { children: ReactNode }) {
  return <BillingPathContext value={true}>{children}</BillingPathContext>;
}

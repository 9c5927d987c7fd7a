import { createContext, use } from 'react';

export const BillingPathContext = createContext(false);

/** Whether this stands where a cashier has people waiting; nothing moves there for decoration. */
export function useBillingPath(): boolean {
  return use(BillingPathContext);
}

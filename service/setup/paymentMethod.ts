import type { Settings } from './settings';
import type { State } from '../records/state';

export interface PaymentMethod {
  id: string;
  organizationId: string;
  version: number;
  name: string;
  kind: 'Cash' | 'Upi' | 'Card' | 'BankTransfer' | 'Cheque' | 'Wallet' | 'Credit' | 'Other' | 'Points';
  requiresReference: boolean;
  /** Lower ones are offered first. */
  sortOrder: number;
  isActive: boolean;
}

const STANDARD: Pick<PaymentMethod, 'name' | 'kind' | 'requiresReference'>[] = [
  { name: 'Cash', kind: 'Cash', requiresReference: false },
  { name: 'UPI', kind: 'Upi', requiresReference: false },
  { name: 'Card', kind: 'Card', requiresReference: true },
  { name: 'Credit (khata)', kind: 'Credit', requiresReference: false },
  { name: 'Loyalty points', kind: 'Points', requiresReference: false },
];

/** How customers can pay a new business. */
export function standardPaymentMethods(organizationId: string): PaymentMethod[] {
  return STANDARD.map((method, position) => ({
    id: `${organizationId}-${method.kind.toLowerCase()}`,
    organizationId,
    version: 1,
    ...method,
    sortOrder: (position + 1) * 10,
    isActive: true,
  }));
}

/** Without any method the counter couldn't take money. */
export function isLastActive(
  { paymentMethods }: State,
  { id, organizationId }: Pick<PaymentMethod, 'id' | 'organizationId'>,
): boolean {
  return !paymentMethods.where({ organizationId, isActive: true }).some((other) => other.id !== id);
}

/** Credit and points are ways to pay for as long as the business gives them. */
export function offerPayments(state: State, before: Settings, after: Settings): void {
  const offer = (kind: PaymentMethod['kind'], isOffered: boolean) => {
    const methods = state.paymentMethods.where({ organizationId: after.id, kind });
    // There is one way to buy on account: the newest takes the place of those that the business gave up.
    const method = methods.find(({ isActive }) => isActive) ?? methods.at(-1);
    if (!method || method.isActive === isOffered || (!isOffered && isLastActive(state, method))) return;
    state.paymentMethods.put({ ...method, isActive: isOffered, version: method.version + 1 });
  };
  if (before.creditSalesEnabled !== after.creditSalesEnabled) offer('Credit', after.creditSalesEnabled);
  if (before.loyaltyEnabled !== after.loyaltyEnabled) offer('Points', after.loyaltyEnabled);
}

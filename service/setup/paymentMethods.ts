/*
 * Holds the payment methods that a new business starts with, and a read-only route that lists
 * those of the user's business. The list is sorted by `sortOrder`, which the starting methods get
 * from their place in `STANDARD`.
 */
import type { PaymentMethod as PaymentMethodAnswer } from '@/features/setup/paymentMethods/paymentMethod';

import { ownRecords } from '../records/ownRecords';
import type { Api } from '../server/api';
import type { Service } from '../server/service';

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

/**
 * The order counts: it becomes the sort order. Each kind may stand here once, because the id is
 * made from it.
 */
const STANDARD: Pick<PaymentMethod, 'name' | 'kind' | 'requiresReference'>[] = [
  { name: 'Cash', kind: 'Cash', requiresReference: false },
  { name: 'UPI', kind: 'Upi', requiresReference: false },
  { name: 'Card', kind: 'Card', requiresReference: true },
  { name: 'Credit (khata)', kind: 'Credit', requiresReference: false },
  { name: 'Loyalty points', kind: 'Points', requiresReference: false },
];

/** How customers can pay a new business. */
export function standardPaymentMethods(organizationId: string): PaymentMethod[] {
  // Cash, in position 0, gets sort order 10, UPI 20, and loyalty points, in position 4, get 50.
  // The gaps leave room to put another method in between. For an organization 'abc' the id of UPI
  // is 'abc-upi'.
  return STANDARD.map((method, position) => ({
    id: `${organizationId}-${method.kind.toLowerCase()}`,
    organizationId,
    version: 1,
    ...method,
    sortOrder: (position + 1) * 10,
    isActive: true,
  }));
}

export function paymentMethodRoutes({ get }: Api, { state }: Service): void {
  // Methods with the same sort order stand by name, so the list keeps a steady order.
  get('/payment-methods', 'signedIn', ({ user, query }): PaymentMethodAnswer[] =>
    ownRecords(state.paymentMethods, user)
      .filter(({ isActive }) => isActive || query.includeInactive === 'true')
      .sort((a, b) => a.sortOrder - b.sortOrder || a.name.localeCompare(b.name)),
  );
}

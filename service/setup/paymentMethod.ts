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

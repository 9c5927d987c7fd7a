import type { PaymentMethod } from '@/features/setup/paymentMethods/paymentMethod';

export interface Buyer {
  hasCustomer: boolean;
  /** What the customer's points are worth. */
  loyaltyValue: number;
}

/** What a bill can be paid with. */
export function offeredMethods(
  methods: readonly PaymentMethod[],
  { hasCustomer, loyaltyValue }: Buyer,
): PaymentMethod[] {
  const isOffered: Record<string, boolean> = { Credit: hasCustomer, Points: loyaltyValue > 0 };
  return methods.filter(({ isActive, kind }) => isActive && (isOffered[kind] ?? true));
}

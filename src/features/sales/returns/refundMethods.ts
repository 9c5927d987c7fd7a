import type { PaymentMethod } from '@/features/setup/paymentMethods/paymentMethod';

import type { SalesInvoice } from '../invoices/salesInvoice';

/** How the money of a bill can go back: nothing goes to the account of a walk-in customer. */
export function refundMethods(
  { customerId }: SalesInvoice,
  methods: readonly PaymentMethod[],
): PaymentMethod[] {
  return methods.filter(
    ({ isActive, kind }) => isActive && kind !== 'Points' && (kind !== 'Credit' || customerId !== null),
  );
}

/** The chosen method, or the one that suits the bill; none when the chosen one is no longer there. */
export function refundMethod(
  { creditAmount }: SalesInvoice,
  offered: readonly PaymentMethod[],
  chosenId: string | null,
): PaymentMethod | undefined {
  if (chosenId !== null) return offered.find(({ id }) => id === chosenId);
  const first = (wanted: string) => offered.find(({ kind }) => kind === wanted);
  return (creditAmount > 0 ? first('Credit') : undefined) ?? first('Cash') ?? offered[0];
}

import type { PaymentMethod } from '@/features/setup/paymentMethods/paymentMethod';
import { readSecret, writeSecret } from '@/platform/secureStore';

export const LAST_PAYMENT_SERVICE = 'com.tarvelo.mobile.last-payment-method';

/** The id of the method that was used last on this device; null when that isn't known. */
export function getLastPaymentMethod(): Promise<string | null> {
  return readSecret(LAST_PAYMENT_SERVICE).catch(() => null);
}

/** It never fails: then the next payment starts with cash. */
export function setLastPaymentMethod(id: string): Promise<void> {
  return writeSecret(LAST_PAYMENT_SERVICE, id).catch(() => undefined);
}

/** What the payment starts with: the method used last, unless that is a favour; else cash. */
export function usualMethod(
  offered: readonly PaymentMethod[],
  lastId: string | null,
): PaymentMethod | undefined {
  return (
    offered.find(({ id, kind }) => id === lastId && kind !== 'Credit' && kind !== 'Points') ??
    offered.find(({ kind }) => kind === 'Cash') ??
    offered[0]
  );
}

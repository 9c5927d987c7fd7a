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

import { randomId } from '@/platform/randomId';

/** A new random identifier: correlation ids, idempotency keys, rows made on the device. */
export function newId(): string {
  return randomId();
}

/** A new random identifier: correlation ids, idempotency keys, rows made on the device. */
export { randomUUID as newId } from 'expo-crypto';

/*
 * Gives prescriptions an empty Hindi namespace, with the English object as its compile-time
 * contract.
 */
import type { prescriptions as english } from '../en/prescriptions';

export const prescriptions: typeof english = {};

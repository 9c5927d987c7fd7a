/*
 * Holds the Hindi supplier texts to the type of the English ones.
 */
import type { suppliers as english } from '../en/suppliers';

export const suppliers: typeof english = {};

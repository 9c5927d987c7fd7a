/*
 * Ties the Hindi stock texts to the type of the English ones.
 */
import type { stock as english } from '../en/stock';

export const stock: typeof english = {};

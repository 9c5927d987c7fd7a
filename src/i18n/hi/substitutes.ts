/*
 * Gives the Hindi texts on substitutes the type of the English ones.
 */
import type { substitutes as english } from '../en/substitutes';

export const substitutes: typeof english = {};

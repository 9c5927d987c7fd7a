/*
 * Exports purchasing as an empty Hindi object, held to the English namespace's type.
 */
import type { purchasing as english } from '../en/purchasing';

export const purchasing: typeof english = {};

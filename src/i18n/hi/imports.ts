/*
 * Holds no Hindi import texts; the annotation checks the empty object against English.
 */
import type { imports as english } from '../en/imports';

export const imports: typeof english = {};

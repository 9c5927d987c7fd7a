/*
 * Exports an empty Hindi insights namespace, type-checked against its English counterpart at
 * compile time.
 */
import type { insights as english } from '../en/insights';

export const insights: typeof english = {};

/*
 * Holds the Hindi `billing` text group, which has no entries, and takes its shape from the English
 * group without loading the English strings at run time.
 */
import type { billing as english } from '../en/billing';

/**
 * Because the shape is `typeof english`, a key added here that the English group lacks is a
 * compile error, so new keys start on the English side.
 */
export const billing: typeof english = {};

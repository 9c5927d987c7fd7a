/**
 * Adds an empty `printing` namespace to `first`, with no keys.
 */
export const printing = {};

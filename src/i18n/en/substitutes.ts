/**
 * An empty namespace in `later`; `keysOf` would find nothing here.
 */
export const substitutes = {};

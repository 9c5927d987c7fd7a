/**
 * An empty namespace that `later` lists; no key comes from it.
 */
export const purchasing = {};

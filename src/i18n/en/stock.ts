/**
 * An empty namespace at the head of `later`, without any keys.
 */
export const stock = {};

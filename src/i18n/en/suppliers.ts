/**
 * Gives `later` a `suppliers` entry with no texts of its own.
 */
export const suppliers = {};

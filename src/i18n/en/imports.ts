/**
 * An empty namespace in the `later` group; it adds no keys.
 */
export const imports = {};

/**
 * An empty namespace of the `later` group, adding no keys.
 */
export const users = {};

/**
 * An empty namespace that `first` still includes, adding no keys.
 */
export const home = {};

/**
 * An empty namespace loaded with `first`; it holds no texts.
 */
export const voice = {};

/**
 * Keeps `reports` present in `later` as an object without texts.
 */
export const reports = {};

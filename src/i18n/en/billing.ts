/**
 * Exports an empty object, so no English billing texts are defined here.
 */
export const billing = {};

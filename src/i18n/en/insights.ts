/**
 * Gives `later` an `insights` entry that has no texts in it.
 */
export const insights = {};

/** A browser has none; the app draws the headers of its pages. */
export const HAS_NATIVE_HEADER = false;

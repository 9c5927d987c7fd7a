/** A browser has one thread for all; a loop that asks for another stops after its first round. */
export const HAS_NATIVE_DRIVER = false;

/** A browser has none; the app draws the headers of its pages. */
export const HAS_NATIVE_HEADER = false;

/**
 * False: a browser has one thread for all, and a loop that asks for another one stops after its first round.
 */
export const HAS_NATIVE_DRIVER = false;

/** False: in a browser the app draws the headers of its pages. */
export const HAS_NATIVE_HEADER = false;

/** A browser has one thread for all; a loop that asks for another stops after its first round. */
export const HAS_NATIVE_DRIVER = false;

/** Animations run apart from the interface thread, so that a busy screen doesn't stall them. */
export const HAS_NATIVE_DRIVER = true;

/** Animations run apart from the interface thread, so that a busy screen doesn't stall them. */
export const HAS_NATIVE_DRIVER = true;

/** The navigator draws a page's header with the device's own means. */
export const HAS_NATIVE_HEADER = true;

/** The navigator draws a page's header with the device's own means. */
export const HAS_NATIVE_HEADER = true;

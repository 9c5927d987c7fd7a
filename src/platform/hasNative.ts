/** Whether animations can run outside the interface thread, so that a busy screen doesn't stall them. */
export const HAS_NATIVE_DRIVER = true;

/** Whether the system draws the header of a page. */
export const HAS_NATIVE_HEADER = true;

/** For lists under a search field: a tap on one of their rows leaves the focus in the field. */
export const KEEP_FOCUS = {};

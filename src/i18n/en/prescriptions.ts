/**
 * An empty namespace among the texts a browser has from the start.
 */
export const prescriptions = {};

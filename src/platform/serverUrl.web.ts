/** The address of the server: the one that delivered the page, unless the build names another one. */
export const SERVER_URL = process.env.EXPO_PUBLIC_SERVER_URL ?? window.location.origin;

/** In a browser the server that delivered the app answers it too, unless the build names another one. */
export const SERVER_URL = process.env.EXPO_PUBLIC_SERVER_URL ?? window.location.origin;

/** The address of the server: the hosted service, unless the build names another one. */
export const SERVER_URL = process.env.EXPO_PUBLIC_SERVER_URL ?? 'https://api.tarvelo.example';

/** The service's hosted API, unless the build names another server. */
export const SERVER_URL = process.env.EXPO_PUBLIC_SERVER_URL ?? 'https://api.tarvelo.example';

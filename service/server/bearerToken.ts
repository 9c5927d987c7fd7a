import type { IncomingMessage } from 'node:http';

/** The access token in a request's headers; an empty text without one. */
export function bearerToken({ headers }: Pick<IncomingMessage, 'headers'>): string {
  return headers.authorization?.replace(/^Bearer /, '') ?? '';
}

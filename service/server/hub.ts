import type { IncomingMessage, Server } from 'node:http';
import type { Duplex } from 'node:stream';
import { WebSocketServer, type WebSocket } from 'ws';

import type { HubEvent } from '@/live/useNotifications';

const PATH = '/hubs/notifications';
const PING_EVERY_MS = 15_000;
const MAX_MESSAGE_BYTES = 64 * 1024;

/** Pushes live events to the devices that are connected. */
export interface Hub {
  tell: (event: HubEvent, sessionIds: string[]) => void;
  /** Ends the connections of sessions that have ended. */
  hangUp: (sessionIds: string[]) => void;
  close: () => void;
}

/** Speaks the hub protocol of the app's client; `sessionIdOf` knows whose access token it is given. */
export function createHub(server: Server, sessionIdOf: (accessToken: string) => string | undefined): Hub {
  const sockets = new WebSocketServer({ noServer: true, maxPayload: MAX_MESSAGE_BYTES });
  const devices = new Map<WebSocket, string>();

  server.on('upgrade', (request: IncomingMessage, connection: Duplex, head: Buffer) => {
    connection.on('error', () => connection.destroy());
    const [path, query] = (request.url ?? '').split('?');
    if (path !== PATH) return connection.end('HTTP/1.1 404 Not Found\r\n\r\n');

    // A browser can't add headers to a WebSocket, so there the token stands in the address.
    const accessToken = bearerToken(request) || new URLSearchParams(query).get('access_token');
    const sessionId = sessionIdOf(accessToken ?? '');
    if (!sessionId) return connection.end('HTTP/1.1 401 Unauthorized\r\n\r\n');

    sockets.handleUpgrade(request, connection, head, (socket) => {
      socket.on('error', () => socket.terminate());
      socket.on('close', () => devices.delete(socket));
      // The first message asks for a protocol; all later ones are pings, which need no answer.
      socket.once('message', (asked) => {
        const isOver = sessionIdOf(accessToken ?? '') !== sessionId;
        if (isOver || !String(asked).includes('"json"')) return socket.close();
        socket.send(record({}));
        devices.set(socket, sessionId);
      });
    });
  });

  const pings = setInterval(() => {
    for (const socket of devices.keys()) socket.send(record({ type: 6 }));
  }, PING_EVERY_MS);

  return {
    tell(event, sessionIds) {
      const call = record({ type: 1, target: 'notify', arguments: [event] });
      for (const [socket, sessionId] of devices) if (sessionIds.includes(sessionId)) socket.send(call);
    },
    hangUp(sessionIds) {
      for (const [socket, sessionId] of devices) if (sessionIds.includes(sessionId)) socket.close();
    },
    close() {
      clearInterval(pings);
      for (const socket of sockets.clients) socket.terminate();
    },
  };
}

/** Every message of the protocol is a JSON text followed by this character. */
function record(content: object): string {
  return `${JSON.stringify(content)}\u001e`;
}

/** The access token in a request's headers; an empty text without one. */
export function bearerToken({ headers }: Pick<IncomingMessage, 'headers'>): string {
  return headers.authorization?.replace(/^Bearer /, '') ?? '';
}

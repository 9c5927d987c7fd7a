import { whenIdle } from '@/platform/whenIdle';

/** What the app needs of a connection to the server's live events. */
export interface HubConnectionLike {
  on: (method: string, callback: (event: never) => void) => void;
  onreconnecting?: (callback: () => void) => void;
  onreconnected?: (callback: () => void) => void;
  onclose?: (callback: () => void) => void;
  start: () => Promise<void>;
  stop?: () => Promise<void> | void;
}

export type HubFactory = (
  url: string,
  accessToken: () => Promise<string | null>,
) => HubConnectionLike | Promise<HubConnectionLike>;

/** Waits before the attempts to get a lost connection back; after the last one it stays closed. */
const RECONNECT_DELAYS_MS = [0, 2000, 10_000, 30_000, 60_000];

/** Connects to the server's live events. The library for it is loaded only then, after the first screen. */
export const createHubConnection: HubFactory = async (url, accessToken) => {
  await whenIdle();
  const { HttpTransportType, HubConnectionBuilder, LogLevel } = await import('@microsoft/signalr');
  return new HubConnectionBuilder()
    .withUrl(url, {
      accessTokenFactory: async () => (await accessToken()) ?? '',
      transport: HttpTransportType.WebSockets,
      skipNegotiation: true,
    })
    .withAutomaticReconnect(RECONNECT_DELAYS_MS)
    .configureLogging(LogLevel.None)
    .build();
};

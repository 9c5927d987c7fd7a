import { useEffect, useState, type ReactNode } from 'react';

import { useAuth } from '@/session/useAuth';

import { createHubConnection, type HubConnectionLike, type HubFactory } from './createHubConnection';
import {
  NotificationsContext,
  type HubEvent,
  type HubEventHandler,
  type LiveEvents,
} from './useNotifications';

const START_RETRY_MS = 30_000;

interface NotificationsProviderProps {
  hubFactory?: HubFactory;
  children: ReactNode;
}

/**
 * Keeps one live connection to the server while somebody is signed in. Whoever has subscribed stays so when
 * it breaks or the user changes.
 */
export function NotificationsProvider({
  hubFactory = createHubConnection,
  children,
}: NotificationsProviderProps) {
  const { status, hubUrl, freshAccessToken } = useAuth();
  const [{ subscribe, tell }] = useState(createSubscribers);
  const [connected, setConnected] = useState(false);
  const isSignedIn = status === 'signedIn';

  useEffect(() => {
    if (!isSignedIn) return;
    let isWanted = true;
    let connection: HubConnectionLike | undefined;
    let retry: ReturnType<typeof setTimeout> | undefined;

    const report = (isUp: boolean) => () => {
      if (isWanted) setConnected(isUp);
    };
    const open = async () => {
      connection = await hubFactory(hubUrl(), freshAccessToken);
      connection.on('notify', (event) => {
        if (isWanted) tell(event);
      });
      connection.onreconnecting?.(report(false));
      connection.onreconnected?.(report(true));
      // The connection gives up after two minutes without a network, as when a phone lies asleep.
      connection.onclose?.(() => {
        report(false)();
        tryAgainLater();
      });
      return connection;
    };
    const start = async () => {
      const opened = connection ?? (await open());
      if (isWanted) await opened.start();
    };
    const tryToStart = () => void start().then(report(true), tryAgainLater);
    const tryAgainLater = () => {
      if (isWanted) retry = setTimeout(tryToStart, START_RETRY_MS);
    };
    tryToStart();

    return () => {
      isWanted = false;
      clearTimeout(retry);
      setConnected(false);
      void Promise.resolve(connection?.stop?.()).catch(() => undefined);
    };
  }, [isSignedIn, hubFactory, hubUrl, freshAccessToken, tell]);

  return <NotificationsContext value={{ connected, subscribe }}>{children}</NotificationsContext>;
}

interface Subscribers extends Pick<LiveEvents, 'subscribe'> {
  tell: (event: HubEvent) => void;
}

/** Keeps the listeners to live events, and calls them in the order in which they subscribed. */
export function createSubscribers(): Subscribers {
  const handlers = new Set<HubEventHandler>();
  return {
    subscribe(handler) {
      handlers.add(handler);
      return () => {
        handlers.delete(handler);
      };
    },
    tell(event) {
      for (const handler of handlers) {
        try {
          handler(event);
        } catch {
          // One handler's fault must not keep the event from the others.
        }
      }
    },
  };
}

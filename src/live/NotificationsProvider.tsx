import { useEffect, useState, type ReactNode } from 'react';

import { useAuth } from '@/session/useAuth';

import { createHubConnection, type HubFactory } from './createHubConnection';
import { createSubscribers } from './createSubscribers';
import { NotificationsContext } from './useNotifications';

const START_RETRY_MS = 30_000;

interface NotificationsProviderProps {
  hubFactory?: HubFactory;
  children: ReactNode;
}

/** Keeps one live connection while somebody is signed in; subscriptions outlive it. */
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
    const connection = built(() => hubFactory(hubUrl(), freshAccessToken));
    if (!connection) return;
    let isWanted = true;
    let retry: ReturnType<typeof setTimeout> | undefined;

    const report = (isUp: boolean) => () => {
      if (isWanted) setConnected(isUp);
    };
    const start = () => {
      connection.start().then(report(true), () => {
        if (isWanted) retry = setTimeout(start, START_RETRY_MS);
      });
    };

    connection.on('notify', (event) => {
      if (isWanted) tell(event);
    });
    connection.onreconnecting?.(report(false));
    connection.onreconnected?.(report(true));
    connection.onclose?.(report(false));
    start();

    return () => {
      isWanted = false;
      clearTimeout(retry);
      setConnected(false);
      void Promise.resolve(connection.stop?.()).catch(() => undefined);
    };
  }, [isSignedIn, hubFactory, hubUrl, freshAccessToken, tell]);

  return <NotificationsContext value={{ connected, subscribe }}>{children}</NotificationsContext>;
}

function built<T>(build: () => T): T | undefined {
  try {
    return build();
  } catch {
    return undefined;
  }
}

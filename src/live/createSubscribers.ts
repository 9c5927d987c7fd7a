import type { HubEvent, HubEventHandler, LiveEvents } from './useNotifications';

interface Subscribers extends Pick<LiveEvents, 'subscribe'> {
  tell: (event: HubEvent) => void;
}

/** Who hears live events, in the order in which they came. */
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

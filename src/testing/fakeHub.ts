import type { HubFactory } from '@/live/createHubConnection';
import type { HubEvent } from '@/live/useNotifications';

/** A live connection for tests: `notify` pushes an event as the server would. */
export function fakeHub() {
  const listeners: ((event: never) => void)[] = [];
  const hubFactory: HubFactory = () => ({
    on: (_method, listener) => void listeners.push(listener),
    start: async () => {},
    stop: () => void (listeners.length = 0),
  });
  return {
    hubFactory,
    notify: (event: Partial<HubEvent> & Pick<HubEvent, 'type'>) =>
      listeners.forEach((listener) => listener({ payload: {}, ...event } as never)),
  };
}

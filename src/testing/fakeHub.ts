import type { HubFactory } from '@/live/createHubConnection';
import type { HubEvent } from '@/live/useNotifications';

/** A live connection for tests: `notify` pushes an event as the server would. */
export function fakeHub() {
  const listeners: ((event: never) => void)[] = [];
  const onClosed: (() => void)[] = [];
  const hub = {
    isReachable: true,
    /** What the app has asked of its connections. */
    calls: [] as ('open' | 'start' | 'stop')[],
    hubFactory: (() => {
      hub.calls.push('open');
      return {
        on: (_method, listener) => void listeners.push(listener),
        onclose: (listener) => void onClosed.push(listener),
        async start() {
          hub.calls.push('start');
          if (!hub.isReachable) throw new Error('No connection');
        },
        stop: () => void hub.calls.push('stop'),
      };
    }) as HubFactory,
    /** The connection is lost, and has given up to come back. */
    close: () => onClosed.forEach((listener) => listener()),
    notify: (event: Partial<HubEvent> & Pick<HubEvent, 'type'>) =>
      listeners.forEach((listener) => listener({ payload: {}, ...event } as never)),
  };
  return hub;
}

import type { Demo } from './demo';

const HOUR_MS = 60 * 60_000;

/** An alert that waits for the operator; what waits for the others comes from what they did. */
export function demoInbox({ state, now }: Demo): void {
  state.inbox.put({
    id: 'operator-0',
    userId: 'operator',
    type: 'platform.retention_alert',
    payload: { alert: 'storage_low' },
    read: false,
    occurredAt: new Date(now - 2 * HOUR_MS).toISOString(),
  });
}

import type { Demo } from './demo';

const HOUR_MS = 60 * 60_000;

/** An alert for the operator. The other people's notifications come from what was done in the demo. */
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

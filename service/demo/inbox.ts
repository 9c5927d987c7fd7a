import type { Demo } from './demoPharmacy';

const HOUR_MS = 60 * 60_000;
const DAY_MS = 24 * HOUR_MS;

/** Some weeks of stock adjustments, the latest ones unread, and an alert for the operator. */
export function demoInbox({ state, now }: Demo): void {
  const adjustments = Array.from({ length: 26 }, (_, index) => {
    const daysAgo = 26 - index;
    return {
      type: 'adjustment.submitted',
      branchId: 'kothrud',
      payload: {},
      read: daysAgo > 3,
      occurredAt: new Date(now - daysAgo * DAY_MS).toISOString(),
    };
  });
  const alert = {
    type: 'platform.retention_alert',
    payload: { alert: 'storage_low' },
    read: false,
    occurredAt: new Date(now - 2 * HOUR_MS).toISOString(),
  };
  const items = [
    ...['owner', 'manager'].flatMap((userId) =>
      adjustments.map((item, index) => ({ ...item, id: `${userId}-${index}`, userId })),
    ),
    { ...alert, id: 'operator-0', userId: 'operator' },
  ];
  items.forEach(state.inbox.put);
}

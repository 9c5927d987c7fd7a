import { formatBusinessDate } from '@/format/dates';
import { formatInr } from '@/format/money';

import type { Receivable } from './receivable';

/** Reminds a customer of what is owed, in English whatever the interface speaks. */
export function duesReminder(
  { customerName, balance, overdue, oldestUnpaidDueDate }: Receivable,
  shop = 'our pharmacy',
): string {
  // The oldest due date may still lie ahead.
  const isLate = Number(overdue) > 0 && oldestUnpaidDueDate !== null;
  const since = isLate ? ` (due since ${formatBusinessDate(oldestUnpaidDueDate, 'en')})` : '';
  const owed = `${formatInr(balance)} is due on your account${since}`;
  return `Hello ${customerName}, this is a reminder from ${shop}: ${owed}. Thank you.`;
}

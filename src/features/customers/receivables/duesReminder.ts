import { openWhatsApp } from '@/devices/sharing/whatsApp';
import { formatBusinessDate } from '@/format/dates';
import { formatInr } from '@/format/money';
import { openShareSheet } from '@/platform/shareSheet';

import type { Receivable } from './receivable';

/** Sends a reminder of what is owed to the customer's own number; without one the user chooses an app. */
export function sendDuesReminder(receivable: Receivable, shop?: string): Promise<void> {
  const text = duesReminder(receivable, shop);
  return receivable.mobile ? openWhatsApp(receivable.mobile, text) : openShareSheet(text);
}

/** The text that reminds a customer of what is owed, in English whatever the interface speaks. */
export function duesReminder(
  { customerName, balance, overdue, oldestUnpaidDueDate }: Receivable,
  shop = 'our pharmacy',
): string {
  // The oldest due date may still lie ahead.
  const isLate = Number(overdue) > 0 && oldestUnpaidDueDate != null;
  const since = isLate ? ` (due since ${formatBusinessDate(oldestUnpaidDueDate, 'en')})` : '';
  const owed = `${formatInr(balance)} is due on your account${since}`;
  return `Hello ${customerName}, this is a reminder from ${shop}: ${owed}. Thank you.`;
}

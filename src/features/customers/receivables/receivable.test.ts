/*
 * Checks how dues are filtered and sorted, and how a reminder is worded, on three customers made
 * by one builder that fills the fields a test leaves out.
 */
import { duesReminder } from './duesReminder';
import { arranged, type Receivable } from './receivable';

const receivable = (customerName: string, balance: number, dues: Partial<Receivable> = {}): Receivable => ({
  customerId: customerName,
  customerName,
  mobile: null,
  balance,
  overdue: null,
  dueWithin7Days: 0,
  oldestUnpaidDueDate: null,
  ...dues,
});

const ANJUM = receivable('Anjum', 493, { oldestUnpaidDueDate: '2026-04-06' });
const BABAN = receivable('Baban', 1200.7, { overdue: 500.3, oldestUnpaidDueDate: '2026-03-01' });
const CLINIC = receivable('Clinic', -250);

it('shows the largest debt first, or the oldest, and who has no due date last', () => {
  const names = (...how: ['all' | 'overdue' | 'advance', 'largest' | 'oldest']) =>
    arranged([CLINIC, ANJUM, BABAN], ...how).map(({ customerName }) => customerName);
  expect(names('all', 'largest')).toEqual(['Baban', 'Anjum', 'Clinic']);
  // A missing due date sorts as 9999-12-31, so Clinic comes after 2026-03-01 and 2026-04-06.
  expect(names('all', 'oldest')).toEqual(['Baban', 'Anjum', 'Clinic']);
  // Anjum's overdue is null, which counts as 0 and drops out.
  expect(names('overdue', 'oldest')).toEqual(['Baban']);
  expect(names('advance', 'largest')).toEqual(['Clinic']);
});

it('reminds of a due date only once it has passed', () => {
  // Anjum has a due date but nothing overdue, so the text leaves the date out.
  expect(duesReminder(ANJUM, 'Kothrud')).toBe(
    'Hello Anjum, this is a reminder from Kothrud: ₹493.00 is due on your account. Thank you.',
  );
  expect(duesReminder(BABAN)).toBe(
    'Hello Baban, this is a reminder from our pharmacy: ₹1,200.70 is due on your account (due since 01 Mar 2026). Thank you.',
  );
});

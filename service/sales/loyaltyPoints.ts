import type { Invoice } from './salesInvoice';
import type { SalesReturn } from './salesReturn';
import type { Customer } from '../customers/customer';
import { sumInPaise, toPaise } from '../money/amounts';
import type { State } from '../records/state';
import { refuse } from '../server/refuse';
import type { Settings } from '../setup/settings';

/** Whole points for what was really paid: not for what was put on account or paid with points. */
export function earnedPoints(payments: Invoice['payments'], settings: Settings): number {
  if (!settings.loyaltyEnabled) return 0;
  const paid = sumInPaise(payments.map(({ kind, amount }) => (kind === 'Points' ? 0 : amount)));
  return Math.floor((paid * settings.loyaltyPointsPer100) / toPaise(100));
}

/** How many points pay so many paise; refused when the customer has fewer. */
export function spentPoints(paise: number, customer: Customer | undefined, settings: Settings): number {
  const spent = Math.ceil(paise / toPaise(settings.loyaltyPointValue));
  const saved = settings.loyaltyEnabled ? (customer?.loyaltyPoints ?? 0) : 0;
  if (spent > saved) refuse('sales.payment_invalid');
  return spent;
}

/** How many points go back with some of a bill's goods: with the last of them, all that it had earned. */
export function pointsTakenBack(
  { payable, loyaltyPoints, pointsSpent }: Invoice,
  earlier: Pick<SalesReturn, 'refund'>[],
  refund: number,
): number {
  const earned = Math.max(0, loyaltyPoints + pointsSpent);
  const paid = toPaise(payable) - sumInPaise(earlier.map((note) => note.refund));
  return paid > 0 ? Math.floor((earned * toPaise(refund)) / paid) : 0;
}

/**
 * What of so many paise that are due was paid with points, and how many go back for it: at the value at which they
 * were spent. It can be less than all, since such goods may have come back for cash.
 */
export function duePoints(
  { payments, pointsSpent }: Pick<Invoice, 'payments' | 'pointsSpent'>,
  due: number,
): { points: number; worth: number } {
  const paid = sumInPaise(payments.map(({ kind, amount }) => (kind === 'Points' ? amount : 0)));
  const worth = Math.min(paid, due);
  return { points: worth > 0 ? Math.ceil((pointsSpent * worth) / paid) : 0, worth };
}

/** Adds what a bill earned, less what it spent; what is cancelled or comes back takes it back. */
export function bookPoints({ customers }: State, { id, loyaltyPoints }: Customer, points: number): void {
  // Points of a cancelled bill may have been spent on the next one.
  if (points !== 0) customers.change(id, { loyaltyPoints: Math.max(0, loyaltyPoints + points) });
}

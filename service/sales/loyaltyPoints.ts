import type { Rupees, Paise } from '@/format/money';

import type { Invoice } from './salesInvoice';
import type { SalesReturn } from './salesReturn';
import type { Customer } from '../customers/customer';
import { sumInPaise, toPaise } from '../money/amounts';
import type { State } from '../records/state';
import { refuse } from '../server/refuse';
import type { Settings } from '../setup/settings';

/**
 * How many points a bill earns: whole ones, for what was paid with money and not with points or on credit.
 */
export function earnedPoints(payments: Invoice['payments'], settings: Settings): number {
  if (!settings.loyaltyEnabled) return 0;
  const paid = sumInPaise(payments.map(({ kind, amount }) => (kind === 'Points' ? 0 : amount)));
  return Math.floor((paid * settings.loyaltyPointsPer100) / toPaise(100));
}

/** How many points a customer can pay with; none while they owe points. */
export function savedPoints({ loyaltyPoints }: Customer): number {
  return Math.max(0, loyaltyPoints);
}

/** How many points pay for an amount; refused when the customer has fewer. */
export function spentPoints(paise: Paise, customer: Customer | undefined, settings: Settings): number {
  const spent = Math.ceil(paise / toPaise(settings.loyaltyPointValue));
  const saved = customer && settings.loyaltyEnabled ? savedPoints(customer) : 0;
  if (spent > saved) refuse('sales.payment_invalid');
  return spent;
}

/**
 * How many of the points that a bill had earned are taken back when some of the money that was really paid for it goes
 * back: with the last of them, all.
 */
export function pointsTakenBack(invoice: Invoice, earlier: readonly SalesReturn[], money: Paise): number {
  const { payable, loyaltyPoints, pointsSpent } = invoice;
  const earned = Math.max(0, loyaltyPoints + pointsSpent);
  const left = toPaise(payable) - sumInPaise(earlier.map(({ refund }) => refund));
  const paid = left - duePoints(invoice, earlier, left).worth;
  return paid > 0 ? Math.floor((earned * money) / paid) : 0;
}

/**
 * Splits an amount that is due back: what of it was paid with points (`worth`), and how many points
 * go back for that, at the value at which they were spent. Points go back before any money.
 */
export function duePoints(
  { payments, pointsSpent }: Pick<Invoice, 'payments' | 'pointsSpent'>,
  earlier: readonly Pick<SalesReturn, 'refunds'>[],
  due: Paise,
): { points: number; worth: Paise } {
  const paid = worthOfPoints(payments);
  const before = worthOfPoints(earlier.flatMap(({ refunds }) => refunds));
  const worth = Math.min(paid - before, due);
  // Goods that come back one by one give, all in all, as many points as were spent.
  const pointsFor = (paise: number) => (paid > 0 ? Math.ceil((pointsSpent * paise) / paid) : 0);
  return { points: pointsFor(before + worth) - pointsFor(before), worth };
}

/** What was paid with points, or given back as points. */
export function worthOfPoints(payments: readonly { kind: string; amount: Rupees }[]): Paise {
  return sumInPaise(payments.map(({ kind, amount }) => (kind === 'Points' ? amount : 0)));
}

/**
 * Adds points to what a customer has; negative ones are taken away. Points that come back may have been spent
 * already: then the customer owes them, and the next ones make up for them.
 */
export function bookPoints({ customers }: State, { id, loyaltyPoints }: Customer, points: number): void {
  if (points !== 0) customers.change(id, { loyaltyPoints: loyaltyPoints + points });
}

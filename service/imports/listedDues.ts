import { splitSide } from '@/features/setup/imports/balanceSides';
import type { PartyKind } from '@/features/setup/imports/partyImport';
import type { Rupees } from '@/format/money';
import { asciiDigits } from '@/format/typed';

import { isAmount, toPaise, toRupees } from '../money/amounts';
import { fieldMessage, refuse } from '../server/refuse';

/** "₹1,200.00", "500/-", "30 days" and "(340.00)", which is less than nothing; null for an empty cell, "-" and "Nil". */
export function listedNumber(written: string): number | null {
  if (/^(?:-*|nil)$/i.test(written)) return null;
  const text = asciiDigits(written)
    .replace(/₹|rs\.?|inr|रु(?:पये)?\.?|days?|\/-|,|\s/gi, '')
    .replace(/^\((.+)\)$|^(.+)-$/, '-$1$2');
  const amount = toRupees(toPaise(Number(text)));
  return /^-?\d+(\.\d+)?$/.test(text) && isAmount(amount) ? amount : refuseNumber(written);
}

function refuseNumber(written: string): never {
  return refuse('validation_failed', { detail: fieldMessage('isNotANumber', { written }) });
}

/** What is owed; an advance is negative. Books write a customer's debt as "Dr", and what is owed to a supplier as "Cr". */
export function listedBalance(written: string, kind: PartyKind): number {
  const { side, amount } = splitSide(written);
  const owed = listedNumber(amount) ?? 0;
  if (!side) return owed;
  if (side === (kind === 'customers' ? 'Cr' : 'Dr')) return -Math.abs(owed);
  // Less than nothing, and owed all the same: only the old books can tell.
  return owed < 0 ? refuseNumber(written) : owed;
}

/** What somebody on the list owes. */
export interface ListedDue {
  line: number;
  name: string;
  balance: Rupees;
  /** "Dr" or "Cr" says on which side it stands. */
  isMarked: boolean;
}

/** A shorter list is soon looked through, and in it somebody may well owe as much as all others. */
const FEWEST_DUES = 8;

/** The dues without "Dr" or "Cr", where most are below zero: then a minus may say that they are owed. */
export function unclearAmong(dues: readonly ListedDue[]): ListedDue[] {
  if (dues.length < FEWEST_DUES) return [];
  const unmarked = dues.filter(({ isMarked }) => !isMarked);
  return 2 * unmarked.filter(({ balance }) => balance < 0).length > dues.length ? unmarked : [];
}

/** The totals among the dues, whatever the list calls them: as much as all others, or as all who owe. */
export function totalsAmong(dues: readonly ListedDue[]): ListedDue[] {
  if (dues.length < FEWEST_DUES) return [];
  const amounts = dues.map(({ balance }) => toPaise(balance));
  const times = new Map<number, number>();
  amounts.forEach((amount) => times.set(amount, (times.get(amount) ?? 0) + 1));
  const sum = (some: readonly number[]) => some.reduce((all, amount) => all + amount, 0);
  const sums = [sum(amounts), sum(amounts.filter((amount) => amount > 0))];
  return dues.filter((_, place) => {
    const amount = amounts[place] ?? 0;
    return sums.includes(amount * ((times.get(amount) ?? 0) + 1));
  });
}

import { createStore, type Store } from '@/data/useStore';
import { newId } from '@/platform/newId';

import { isBlank, NOTHING_SOLD, type Bill } from './bill';

/** The bills at one counter: while one customer looks for money, the next one is served. */
export interface OpenBills {
  shown: Bill;
  /** The other open bills, by number. */
  held: readonly Bill[];
}

/** A change of a bill: gives only the fields that are different. */
export type BillChange = (bill: Bill) => Partial<Bill>;

export interface OpenBillsStore extends Store<OpenBills> {
  /** Changes the bill with a key, on screen or not; nothing when it is gone. */
  change: (key: string, change: BillChange) => void;
  changeShown: (change: BillChange) => void;
}

export const MOST_BILLS = 10;

export function newBill(number: number): Bill {
  return { number, ...NOTHING_SOLD, key: newId() };
}

export function startBills(): OpenBills {
  return { shown: newBill(1), held: [] };
}

/** The open bills of a counter while it is in use. */
export function createOpenBills(): OpenBillsStore {
  const store = createStore(startBills());
  const change = (key: string, changed: BillChange) => store.set(changeBill(store.get(), key, changed));
  return { ...store, change, changeShown: (changed) => change(store.get().shown.key, changed) };
}

export function billOf({ shown, held }: OpenBills, key: string): Bill | undefined {
  return [shown, ...held].find((bill) => bill.key === key);
}

/** Changes one bill, on screen or not; a bill that is gone stays gone. */
export function changeBill(bills: OpenBills, key: string, change: BillChange): OpenBills {
  const changed = (bill: Bill) => (bill.key === key ? { ...bill, ...change(bill) } : bill);
  if (!billOf(bills, key)) return bills;
  return { shown: changed(bills.shown), held: bills.held.map(changed) };
}

/** Puts a bill on the screen. The one that was there is held, unless nobody would miss it. */
export function showBill({ shown, held }: OpenBills, target: Bill): OpenBills {
  const others = held.filter(({ key }) => key !== target.key);
  return { shown: target, held: byNumber(isBlank(shown) ? others : [...others, shown]) };
}

/** Opens a bill behind the one on screen. */
export function holdBill({ shown, held }: OpenBills, bill: Bill): OpenBills {
  return { shown, held: byNumber([...held, bill]) };
}

/**
 * Ends a bill that was sold. On screen an empty one takes its place, with its number but a new key, since the
 * old key was used for the sale; a bill that was put aside is removed.
 */
export function closeBill(bills: OpenBills, key: string): OpenBills {
  const { shown, held } = bills;
  if (shown.key === key) return { shown: newBill(shown.number), held };
  return { shown, held: held.filter((bill) => bill.key !== key) };
}

export function isFull({ held }: OpenBills): boolean {
  return held.length + 1 >= MOST_BILLS;
}

/** Whether another bill can be opened for the next customer: only once there is something on this one. */
export function mayOpenNext({ shown }: OpenBills): boolean {
  return shown.lines.length > 0;
}

export function nextNumber({ shown, held }: OpenBills): number {
  return Math.max(shown.number, ...held.map(({ number }) => number)) + 1;
}

/**
 * Brings back the bills that were open when the app ended. Bills begun since then stay, with numbers after
 * theirs.
 */
export function withEarlierBills(begun: OpenBills, earlier: OpenBills): OpenBills {
  if (isBlank(begun.shown) && begun.held.length === 0) return earlier;
  const taken = nextNumber(earlier) - 1;
  const renumbered = (bill: Bill) => ({ ...bill, number: taken + bill.number });
  const stored = isBlank(earlier.shown) ? earlier.held : [...earlier.held, earlier.shown];
  return {
    shown: renumbered(begun.shown),
    held: byNumber([...stored, ...begun.held.map(renumbered)]),
  };
}

export function byNumber(bills: readonly Bill[]): Bill[] {
  return [...bills].sort((one, other) => one.number - other.number);
}

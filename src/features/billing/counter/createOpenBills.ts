import { createStore, type Store } from '@/data/createStore';

import type { Bill } from '../bill/bill';
import { changeBill, startBills, type OpenBills } from '../bill/openBills';

/** What becomes of a bill; it answers only what is different. */
export type BillChange = (bill: Bill) => Partial<Bill>;

export interface OpenBillsStore extends Store<OpenBills> {
  /** Changes the bill with a key, on screen or not; nothing when it is gone. */
  change: (key: string, change: BillChange) => void;
  changeShown: (change: BillChange) => void;
}

/** The open bills of a counter. */
export function createOpenBills(): OpenBillsStore {
  const store = createStore(startBills());
  const change = (key: string, changed: BillChange) => store.set(changeBill(store.get(), key, changed));
  return { ...store, change, changeShown: (changed) => change(store.get().shown.key, changed) };
}

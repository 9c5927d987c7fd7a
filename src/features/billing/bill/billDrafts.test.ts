/*
 * Checks that the open bills of a user at a branch are kept on the device and are gone after a
 * sign-out. Each test hands a store to autosaveBills, changes it and then looks at what a read or
 * a second counter finds. Reads, writes and removals share one queue, so an awaited read answers
 * after everything that was asked for before it.
 */
import { AppState } from 'react-native';

import { createStore } from '@/data/useStore';
import { readSecret, writeSecret } from '@/platform/secureStore';
import { testProduct } from '@/testing/products';

import { newLine } from './addToBill';
import { autosaveBills, BILL_DRAFT_SERVICE, clearAllBillDrafts, loadBillDraft } from './billDrafts';
import { closeBill, newBill, showBill, startBills, type OpenBills } from './openBills';

const bill = (number: number) => ({
  ...newBill(number),
  lines: [newLine(testProduct({ id: 'dolo', name: 'Dolo 650' }))],
});
const twoBills = (): OpenBills => ({ shown: bill(2), held: [bill(1)] });

/** The device has done everything that it was asked to. */
const settled = () => loadBillDraft('nobody', 'nowhere');

/** A counter that has been open for a while. */
async function openCounter(user = 'asha', branch = 'main') {
  const bills = createStore(startBills());
  const close = autosaveBills(bills, user, branch);
  // The read that autosaveBills began is ahead in the queue; once this one answers, the stored
  // bills are in and changes are listened to.
  await settled();
  return { bills, close };
}

// This also raises the count of removals, so a counter that an earlier test left open writes
// nothing more.
beforeEach(() => clearAllBillDrafts());

test('bills survive a restart, each user finding their own at each branch', async () => {
  const open = twoBills();
  const { bills, close } = await openCounter();
  bills.set(open);
  close();
  expect((await openCounter()).bills.get()).toEqual(open);
  expect((await openCounter('asha', 'baner')).bills.get().shown.lines).toEqual([]);
  expect((await openCounter('ravi')).bills.get().shown.lines).toEqual([]);
});

test('a burst of changes is written once, and the last sale leaves nothing behind', async () => {
  jest.useFakeTimers();
  const { bills } = await openCounter();
  bills.set(showBill(bills.get(), bill(1)));
  jest.advanceTimersByTime(299);
  // Starts the pause of 300 ms afresh: 598 ms after the first change nothing is stored yet, and
  // one more millisecond writes both bills.
  bills.set(showBill(bills.get(), bill(2)));
  jest.advanceTimersByTime(299);
  expect(await loadBillDraft('asha', 'main')).toBeNull();
  jest.advanceTimersByTime(1);
  expect(await loadBillDraft('asha', 'main')).toEqual(bills.get());

  bills.set({ shown: bills.get().shown, held: [] });
  // With no lines and nothing held, the draft is removed without a pause, so no timer has to
  // advance.
  bills.set(closeBill(bills.get(), bills.get().shown.key));
  expect(await loadBillDraft('asha', 'main')).toBeNull();
  jest.useRealTimers();
});

test('what was changed last is kept before the phone turns to another app', async () => {
  jest.useFakeTimers();
  const { bills } = await openCounter();
  bills.set(twoBills());
  const changes = jest.mocked(AppState.addEventListener).mock.calls;
  // No time passes here, so the pause can't have ended: the write comes from the handler.
  changes.forEach(([, onChange]) => onChange('background'));
  expect(await loadBillDraft('asha', 'main')).toEqual(bills.get());
  jest.useRealTimers();
});

test('a line added before the stored bills are read replaces none of them', async () => {
  const open = twoBills();
  const before = await openCounter();
  before.bills.set(open);
  before.close();

  const begun = bill(1);
  const bills = createStore<OpenBills>({ shown: begun, held: [] });
  autosaveBills(bills, 'asha', 'main');
  await settled();
  // The stored numbers go up to 2, so the bill begun as 1 becomes 2 + 1 = 3.
  expect(bills.get()).toEqual({ shown: { ...begun, number: 3 }, held: [open.held[0], open.shown] });
});

test('after a sign-out no bill comes back to the device, not even from the counter that closes', async () => {
  const { bills, close } = await openCounter();
  bills.set(twoBills());
  // The count of removals rises before anything is awaited, so close() finds it changed and drops
  // the waiting save.
  const signOut = clearAllBillDrafts();
  close();
  await signOut;
  expect(await loadBillDraft('asha', 'main')).toBeNull();
});

test.each(['not JSON', '{"version":2,"lines":[{}]}', '{"version":1,"lines":[],"held":[]}'])(
  'a draft that reads %s opens an empty counter',
  async (stored) => {
    await writeSecret(`${BILL_DRAFT_SERVICE}.asha.main`, stored);
    const { bills } = await openCounter();
    expect(bills.get()).toMatchObject({ shown: { number: 1, lines: [] }, held: [] });
    // Where nothing came back and nothing was begun, restoring saves nothing, so the stored text
    // stays as it was.
    expect(await readSecret(`${BILL_DRAFT_SERVICE}.asha.main`)).toBe(stored);
  },
);

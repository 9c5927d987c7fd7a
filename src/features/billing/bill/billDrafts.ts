import { AppState } from 'react-native';

import { outcomeOf } from '@/data/outcomeOf';
import type { Store } from '@/data/useStore';
import { newId } from '@/platform/newId';
import { listSecrets, readSecret, removeSecret, writeSecret } from '@/platform/secureStore';
import { windowNews } from '@/platform/windowNews';
import { createQueue } from '@/session/createQueue';

import { NO_PRESCRIPTION, type Bill } from './bill';
import { showBill, startBills, withEarlierBills, type OpenBills } from './openBills';

const TYPING_PAUSE_MS = 300;

/**
 * Brings back the open bills of a user at a branch and keeps them on the device from then on, until the
 * returned function is called.
 */
export function autosaveBills(bills: Store<OpenBills>, userId: string, branchId: string): () => void {
  const clearedBefore = draftsCleared();
  const subject = `bills ${userId} ${branchId}`;
  let isStopped = false;
  let stopListening = () => {};
  let waiting: ReturnType<typeof setTimeout> | undefined;
  let following = Promise.resolve();

  const hasLines = () => bills.get().shown.lines.length > 0 || bills.get().held.length > 0;

  function save(): void {
    clearTimeout(waiting);
    waiting = undefined;
    // After a sign-out nobody's bills may come back to a shared device.
    if (draftsCleared() !== clearedBefore) return;
    const written = hasLines()
      ? saveBillDraft(userId, branchId, bills.get())
      : clearBillDraft(userId, branchId);
    void written.then(() => windowNews.tell(subject));
  }

  function saveSoon(): void {
    // A sale is about to be sent: should the app close now, the next start must know of it.
    if (!hasLines() || bills.get().shown.unanswered) return save();
    clearTimeout(waiting);
    waiting = setTimeout(save, TYPING_PAUSE_MS);
  }

  async function restore(): Promise<void> {
    const earlier = await loadBillDraft(userId, branchId).catch(() => null);
    if (isStopped) return;
    const hasNews = hasLines();
    if (earlier) bills.set(withEarlierBills(bills.get(), earlier));
    stopListening = bills.subscribe(saveSoon);
    // What only came back is kept already. Kept again, it could bring back what another window sells just now.
    if (hasNews) saveSoon();
  }

  /** What has been sold in another window isn't open in this one any more. */
  async function follow(): Promise<void> {
    const before = bills.get();
    const { result, failure } = await outcomeOf(() => loadBillDraft(userId, branchId));
    // What happens here meanwhile, as a sale that is on its way, is newer.
    if (failure || isStopped || waiting || bills.get() !== before) return;
    const stored = result ?? startBills();
    const { key } = bills.get().shown;
    const shown = stored.held.find((bill) => bill.key === key);
    stopListening();
    bills.set(shown ? showBill(stored, shown) : stored);
    stopListening = bills.subscribe(saveSoon);
  }

  void restore();
  const stopNews = windowNews.onNews(subject, () => {
    // One after another: what the earlier news has changed here is not the cashier's doing.
    following = following.then(follow);
  });
  const saveNow = () => {
    if (waiting) save();
  };
  // Behind another app time stands still, and Android may close this one there.
  const leaving = AppState.addEventListener('change', saveNow);
  return () => {
    isStopped = true;
    leaving.remove();
    stopNews();
    stopListening();
    saveNow();
  };
}

/** The name under which the device stores open bills, separately for each user at each branch. */
export const BILL_DRAFT_SERVICE = 'com.tarvelo.mobile.bill-draft';

const VERSION = 1;

/** The open bills as they are stored. */
interface BillDraft extends Omit<Bill, 'number' | 'key'> {
  version: typeof VERSION;
  held: readonly Bill[];
  billNo: number;
  billKey: string;
}

/** One operation after the other, so that nothing written earlier comes back after a removal. */
const inTurn = createQueue();
let timesCleared = 0;

/** Keeps the open bills of a user at a branch; a device that can't store them goes on without. */
export function saveBillDraft(userId: string, branchId: string, { shown, held }: OpenBills): Promise<void> {
  const { number, key, ...bill } = shown;
  const draft: BillDraft = { version: VERSION, ...bill, held, billNo: number, billKey: key };
  return unlessItFails(() => writeSecret(serviceOf(userId, branchId), JSON.stringify(draft)));
}

/** The open bills that were kept, or null when there are none that this app knows how to read. */
export async function loadBillDraft(userId: string, branchId: string): Promise<OpenBills | null> {
  const stored = await inTurn(() => readSecret(serviceOf(userId, branchId)));
  const draft = draftIn(stored);
  if (draft?.version !== VERSION) return null;
  const { lines = [], held = [], billNo, billKey } = draft;
  if (lines.length === 0 && held.length === 0) return null;
  return { shown: whole({ ...draft, number: billNo, key: billKey }), held: held.map(whole) };
}

function clearBillDraft(userId: string, branchId: string): Promise<void> {
  return unlessItFails(() => removeSecret(serviceOf(userId, branchId)));
}

/** Whether anybody has left a bill unfinished on this device. */
export function hasBillDrafts(): Promise<boolean> {
  return inTurn(listDrafts).then(
    (drafts) => drafts.length > 0,
    () => false,
  );
}

/** Removes the open bills of everybody who has used this device; it never fails. */
export function clearAllBillDrafts(): Promise<void> {
  timesCleared += 1;
  return unlessItFails(async () => {
    const drafts = await listDrafts();
    await Promise.allSettled(drafts.map((draft) => removeSecret(draft)));
  });
}

/** How often the drafts were removed. Another number than before means that whoever wrote one must write no more. */
function draftsCleared(): number {
  return timesCleared;
}

async function listDrafts(): Promise<string[]> {
  const services = await listSecrets();
  return services.filter((service) => service.startsWith(`${BILL_DRAFT_SERVICE}.`));
}

function unlessItFails(work: () => Promise<void>): Promise<void> {
  return inTurn(work).catch(() => undefined);
}

function serviceOf(userId: string, branchId: string): string {
  return `${BILL_DRAFT_SERVICE}.${userId}.${branchId}`;
}

function draftIn(text: string | null): Partial<BillDraft> | null {
  try {
    return JSON.parse(text ?? 'null') as Partial<BillDraft> | null;
  } catch {
    return null;
  }
}

/** What a draft leaves out counts as empty. */
function whole({
  number = 1,
  lines = [],
  customer = null,
  prescription,
  delivery = null,
  priceAt = null,
  key = newId(),
  unanswered = null,
  isDoubtful = false,
}: Partial<Bill>): Bill {
  return {
    number,
    lines,
    customer,
    prescription: { ...NO_PRESCRIPTION, ...prescription },
    delivery,
    priceAt,
    key,
    unanswered,
    isDoubtful,
  };
}

import { outcomeOf } from '@/data/outcomeOf';
import type { Store } from '@/data/useStore';
import { windowNews } from '@/platform/windowNews';

import { clearBillDraft, draftsCleared, loadBillDraft, saveBillDraft } from './billDraftStore';
import { showBill, startBills, withEarlierBills, type OpenBills } from '../bill/openBills';

const TYPING_PAUSE_MS = 300;

/**
 * Brings back the open bills of a user at a branch and keeps them on the device from then on, until the
 * answered function is called.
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
  return () => {
    isStopped = true;
    stopNews();
    stopListening();
    if (waiting) save();
  };
}

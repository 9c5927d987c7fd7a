import type { Store } from '@/data/createStore';

import { clearBillDraft, draftsCleared, loadBillDraft, saveBillDraft } from './billDrafts';
import { withEarlierBills, type OpenBills } from '../bill/openBills';

const TYPING_PAUSE_MS = 300;

/**
 * Brings back the open bills of a user at a branch and keeps them on the device from then on, until the
 * answered function is called.
 */
export function keepBills(bills: Store<OpenBills>, userId: string, branchId: string): () => void {
  const clearedBefore = draftsCleared();
  let isStopped = false;
  let stopListening = () => {};
  let waiting: ReturnType<typeof setTimeout> | undefined;

  const hasLines = () => bills.get().shown.lines.length > 0 || bills.get().held.length > 0;

  function save(): void {
    clearTimeout(waiting);
    waiting = undefined;
    // After a sign-out nobody's bills may come back to a shared device.
    if (draftsCleared() !== clearedBefore) return;
    void (hasLines() ? saveBillDraft(userId, branchId, bills.get()) : clearBillDraft(userId, branchId));
  }

  function saveSoon(): void {
    // A sale is about to be sent: should the app close now, the next start must know of it.
    if (!hasLines() || bills.get().shown.unanswered) return save();
    clearTimeout(waiting);
    waiting = setTimeout(save, TYPING_PAUSE_MS);
  }

  async function restore(): Promise<void> {
    const earlier = await loadBillDraft(userId, branchId);
    if (isStopped) return;
    stopListening = bills.subscribe(saveSoon);
    if (earlier) bills.set(withEarlierBills(bills.get(), earlier));
    else if (hasLines()) saveSoon();
  }

  void restore();
  return () => {
    isStopped = true;
    stopListening();
    if (waiting) save();
  };
}

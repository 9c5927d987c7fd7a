import { newId } from '@/platform/newId';
import { listSecrets, readSecret, removeSecret, writeSecret } from '@/platform/secureStore';
import { createQueue } from '@/session/createQueue';

import { NO_PRESCRIPTION, type Bill } from '../bill/bill';
import type { OpenBills } from '../bill/openBills';

/** Every user has a draft of their own at every branch. */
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

export function clearBillDraft(userId: string, branchId: string): Promise<void> {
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

/** Another answer than before means that the drafts are gone, and whoever wrote one must write no more. */
export function draftsCleared(): number {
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

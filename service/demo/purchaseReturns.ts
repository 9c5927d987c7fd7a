/*
 * Sends small quantities back to two suppliers, from posted receipts already in the state. For
 * each entry of `RETURNS` it gathers the receipt lines that suit the reason on that day, picks one
 * at random and books it with `returnGoods`. Receipts and stock must exist before this runs.
 */
import { unreturned, type ReturnReason } from '@/features/purchasing/returns/purchaseReturn';
import { addDays } from '@/format/dates';

import type { Demo } from './demo';
import { BRANCHES } from './organizations';
import { MAIN_SUPPLIER, SECOND_SUPPLIER } from './purchases';
import { createRandom } from './random';
import { SHOWCASE } from './showcase';
import { returnGoods } from '../purchasing/purchaseReturn';
import type { ReceiptLine } from '../purchasing/receiptLine';

const [BRANCH] = BRANCHES;

/** How many days ago something went back, the oldest first, and why. */
const RETURNS: [daysAgo: number, reason: ReturnReason, notes?: string][] = [
  [84, 'Damaged'],
  [77, 'WrongItem'],
  [71, 'NearExpiry'],
  [62, 'Damaged', 'Two strips were crushed in the box.'],
  [55, 'Excess'],
  [48, 'Other', 'The maker has changed the pack.'],
  [41, 'NearExpiry'],
  [33, 'WrongItem'],
  [26, 'Damaged'],
  [19, 'NearExpiry'],
  [12, 'Excess'],
  [5, 'Damaged'],
  [1, 'NearExpiry'],
  [0, 'Expired'],
];

const SOON_DAYS = 120;

/** Small returns to the two suppliers who bring most. Much more is left that can still go back. */
export function demoPurchaseReturns({ state, today, past }: Demo): void {
  const random = createRandom('purchase returns');
  // Products of the showcase are left out, so that a return doesn't disturb what they are there to
  // show.
  const shown = Object.values(SHOWCASE) as string[];
  // A function and not a list, so each round reads the receipts afresh, after the returns booked
  // before.
  const receipts = () =>
    [MAIN_SUPPLIER, SECOND_SUPPLIER]
      .flatMap((name) => state.suppliers.where({ name }))
      .flatMap(({ id: supplierId }) => state.receipts.where({ supplierId, status: 'Posted' }));
  // No more than lies in the stock record, than is still unreturned, and than 10. With 6 in stock
  // and 30 unreturned it is 6.
  const returnable = (line: ReceiptLine) => {
    const [lying] = state.stock.where({ branchId: BRANCH.id, batchId: line.batchId ?? '' });
    return Math.min(lying?.quantity ?? 0, unreturned(line), 10);
  };

  for (const [daysAgo, reason, notes = null] of RETURNS) {
    const date = addDays(today, -daysAgo);
    // `<` binds before `===`: the first line wants an expired batch for the reason `Expired` and
    // an unexpired one for every other reason. `NearExpiry` also needs an expiry less than
    // `SOON_DAYS` after the return.
    const isFit = (line: ReceiptLine) =>
      line.expiryDate < date === (reason === 'Expired') &&
      (reason !== 'NearExpiry' || line.expiryDate < addDays(date, SOON_DAYS)) &&
      !shown.includes(state.products.get(line.productId)?.name ?? '') &&
      returnable(line) >= 1;
    // Line numbers are given before the filter, so they still count from 1 within the whole
    // receipt.
    const possible = receipts()
      .filter(({ supplierInvoiceDate }) => supplierInvoiceDate < date)
      .flatMap((receipt) => receipt.lines.map((line, index) => ({ receipt, line, number: index + 1 })))
      .filter(({ line }) => isFit(line));
    // An entry with no suitable line is left out without an error.
    if (possible.length === 0) continue;
    const { receipt, line, number } = random.pick(possible);
    returnGoods(past(daysAgo), receipt, BRANCH, {
      receiptId: receipt.id,
      reason,
      notes,
      lines: [{ receiptLineNumber: number, quantity: returnable(line), locationId: null }],
    });
  }
}

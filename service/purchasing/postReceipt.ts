/*
 * Posts a draft receipt: the goods go into stock, the bill into the supplier's ledger and the
 * delivery onto its purchase order. The checks here come before the first write, and they look
 * again at what may have changed since the draft was made. The receipt is then stored with its
 * number and batches, and the bookings that follow work from that stored version, because the
 * draft's lines needn't have a batch yet.
 */
import { mayChange } from '@/features/purchasing/receipts/goodsReceipt';
import { todayIst } from '@/format/dates';

import { receiptsOf, refuseAgain, totalsOf, type GoodsReceipt } from './goodsReceipt';
import { countReceived } from './purchaseOrder';
import { costOfPack, receivedPack, type ReceiptLine } from './receiptLine';
import { gstWithoutGstin, warningsOf } from './receiptWarnings';
import { purchaseEntry } from './supplierAccount';
import type { Product } from '../catalog/product';
import type { State } from '../records/state';
import { fieldMessage, refuse } from '../server/refuse';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';
import { checkYearIsOpen } from '../setup/financialYear';
import { nextDocumentNumber } from '../setup/numbering';
import { findBatch, findOrAddBatch, isSameBatch } from '../stock/batch';
import { bookStock } from '../stock/bookStock';

export interface Acceptance {
  /** Whether somebody has read the warnings and accepts them. */
  acceptWarnings?: boolean;
}

/** Brings the goods into stock and adds the bill to what the supplier is owed; all of it or nothing. */
export function postReceipt(
  service: Service,
  receipt: GoodsReceipt,
  branch: Branch,
  { acceptWarnings }: Acceptance,
): GoodsReceipt {
  const { state, now } = service;
  const today = todayIst(now());
  if (!mayChange(receipt)) refuse('receipt.not_draft');
  checkYearIsOpen(state, branch.organizationId, receipt.supplierInvoiceDate);
  // Another draft of the same bill doesn't stop the posting; only one that is already posted does.
  const again = receiptsOf(state, receipt).find(({ id, status }) => status === 'Posted' && id !== receipt.id);
  if (again) refuseAgain(again);
  // receivedPack is called for what it refuses, and its result is dropped. Dates are compared as
  // YYYY-MM-DD text, and a batch that expires today still passes.
  receipt.lines.forEach(({ productId, packId, batchNumber, expiryDate }, index) => {
    receivedPack(productOf(state, productId), packId, index + 1);
    if (expiryDate >= today) return;
    const detail = fieldMessage('expiredSinceTheDraft', { lineNumber: index + 1, batchNumber });
    refuse('receipt.batch_expired', { detail });
  });
  const wronglyTaxed = gstWithoutGstin(state, receipt);
  if (wronglyTaxed) refuse('receipt.gst_unregistered', { values: wronglyTaxed });
  // Worked out anew, so the count is that of today and not of the day the draft was made.
  const warningsCount = warningsOf(state, receipt, today).length;
  if (warningsCount > 0 && acceptWarnings !== true) {
    refuse('receipt.warnings_unaccepted', { values: { warningsCount } });
  }
  // The document number is drawn only after the checks above, so a draft that they refuse uses up
  // none.
  const posted = state.receipts.put({
    ...receipt,
    version: receipt.version + 1,
    status: 'Posted',
    postedAt: new Date(now()).toISOString(),
    roundOff: totalsOf(receipt).roundOff,
    number: nextDocumentNumber(state, 'GR', branch, today),
    lines: receipt.lines.map((line) => ({ ...line, batchId: batchOf(state, line, receipt.lines) })),
  });
  state.supplierLedger.put(purchaseEntry(state, posted));
  if (posted.purchaseOrderId) countReceived(state, posted.purchaseOrderId, posted.lines);
  // Base units include what came free: 20 paid and 2 free strips of 10 book 220. A line's own
  // location goes before that of the receipt.
  bookStock(
    service,
    posted.lines.map(({ batchId, locationId, baseUnits }) => ({
      batchId: batchId ?? '',
      locationId: locationId ?? posted.receivingLocationId,
      units: baseUnits,
    })),
  );
  // Two lines may have brought one batch with two prices: by now it is in stock with one of them.
  for (const line of posted.lines) findBatch(state, productOf(state, line.productId), line);
  return posted;
}

/** The batch that a line brings; it costs what all lines of the bill together ask for it. */
function batchOf(state: State, line: ReceiptLine, lines: ReceiptLine[]): string {
  const product = productOf(state, line.productId);
  // The line itself is among them. A batch billed on two lines thus gets its cost from both,
  // whichever line comes first.
  const ofBatch = lines.filter((other) => isSameBatch(other, line));
  return findOrAddBatch(state, product, { ...line, cost: costOfPack(product, line.packId, ofBatch) }).id;
}

function productOf({ products }: State, id: string): Product {
  return products.get(id) ?? refuse('product.not_found');
}

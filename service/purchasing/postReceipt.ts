import { mayChange } from '@/features/purchasing/receipts/goodsReceipt';
import { todayIst } from '@/format/dates';

import { totalsOf, type GoodsReceipt } from './goodsReceipt';
import { countReceived } from './purchaseOrder';
import { costOfPack, type ReceiptLine } from './receiptLine';
import { gstWithoutGstin, warningsOf } from './receiptWarnings';
import { purchaseEntry } from './supplierAccount';
import type { State } from '../records/state';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';
import { checkYearIsOpen } from '../setup/financialYear';
import { nextDocumentNumber } from '../setup/numbering';
import { findOrAddBatch } from '../stock/batch';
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
  receipt.lines.forEach(({ batchNumber, expiryDate }, index) => {
    if (expiryDate >= today) return;
    const line = `Line ${index + 1}: batch ${batchNumber}`;
    const detail = `${line} expired after this draft was saved; remove it before posting.`;
    refuse('receipt.batch_expired', { detail });
  });
  const wronglyTaxed = gstWithoutGstin(state, receipt);
  if (wronglyTaxed) refuse('receipt.gst_unregistered', { values: wronglyTaxed });
  const warningsCount = warningsOf(state, receipt, today).length;
  if (warningsCount > 0 && acceptWarnings !== true) {
    refuse('receipt.warnings_unaccepted', { values: { warningsCount } });
  }
  const posted = state.receipts.put({
    ...receipt,
    version: receipt.version + 1,
    status: 'Posted',
    postedAt: new Date(now()).toISOString(),
    roundOff: totalsOf(receipt).roundOff,
    number: nextDocumentNumber(state, 'GR', branch, today),
    lines: receipt.lines.map((line) => ({ ...line, batchId: batchOf(state, line) })),
  });
  state.supplierLedger.put(purchaseEntry(state, posted));
  if (posted.purchaseOrderId) countReceived(state, posted.purchaseOrderId, posted.lines);
  bookStock(
    service,
    posted.lines.map(({ batchId, locationId, baseUnits }) => ({
      batchId: batchId ?? '',
      locationId: locationId ?? posted.receivingLocationId,
      units: baseUnits,
    })),
  );
  return posted;
}

function batchOf(state: State, line: ReceiptLine): string {
  const product = state.products.get(line.productId) ?? refuse('product.not_found');
  return findOrAddBatch(state, product, { ...line, cost: costOfPack(line) }).id;
}

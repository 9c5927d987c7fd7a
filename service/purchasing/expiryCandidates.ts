import { latestFirst } from '@/features/purchasing/receipts/goodsReceipt';
import {
  mostValuableFirst,
  unreturned,
  type ExpiringReceipt,
  type ExpiryReturnCandidate,
} from '@/features/purchasing/returns/purchaseReturn';

import type { GoodsReceipt } from './goodsReceipt';
import { worthOf } from './purchaseReturn';
import { sumInPaise, toRupees } from '../money/amounts';
import type { State } from '../records/state';
import type { Branch } from '../setup/branch';
import { settingsOf } from '../setup/settings';
import { expiryStatus } from '../stock/batch';
import { exactQuantity } from '../stock/quantity';

/** Stock that has expired or soon will, by the invoices with which it can go back; the most valuable supplier first. */
export function expiryCandidates(state: State, branch: Branch, today: string): ExpiryReturnCandidate[] {
  const expiring = expiringUnits(state, branch, today);
  // What came first was sold first: what is left came with the latest invoices.
  const posted = state.receipts.where({ branchId: branch.id, status: 'Posted' }).sort(latestFirst);
  const bySupplier = new Map<string, ExpiringReceipt[]>();
  for (const receipt of posted) {
    const found = expiringOf(state, receipt, expiring);
    if (found) bySupplier.set(receipt.supplierId, [...(bySupplier.get(receipt.supplierId) ?? []), found]);
  }
  return [...bySupplier]
    .map(([supplierId, receipts]) => ({
      supplierId,
      supplierName: state.suppliers.get(supplierId)?.name ?? '',
      value: valueOf(receipts),
      receipts,
    }))
    .sort(mostValuableFirst);
}

/** How much lies at the branch of each batch that nobody will buy for long. */
function expiringUnits(state: State, { id: branchId, organizationId }: Branch, today: string) {
  const { nearExpiryDays } = settingsOf(state, organizationId);
  const units = new Map<string, number>();
  for (const { batchId, quantity } of state.stock.where({ branchId })) {
    const batch = state.batches.get(batchId);
    if (batch && expiryStatus(batch, today, nearExpiryDays) !== 'Ok') {
      units.set(batchId, exactQuantity((units.get(batchId) ?? 0) + quantity));
    }
  }
  return units;
}

/** Takes what a receipt brought from the units that are left, so that no other one offers them again. */
function expiringOf(state: State, receipt: GoodsReceipt, units: Map<string, number>): ExpiringReceipt | null {
  const lines = receipt.lines.flatMap((line, index) => {
    const onHand = units.get(line.batchId ?? '') ?? 0;
    const returnable = Math.min(onHand, unreturned(line));
    if (returnable <= 0) return [];
    units.set(line.batchId ?? '', exactQuantity(onHand - returnable));
    const { productId, batchNumber, expiryDate } = line;
    const productName = state.products.get(productId)?.name ?? '';
    const value = worthOf(line, returnable).total;
    return [{ receiptLineNumber: index + 1, productName, batchNumber, expiryDate, returnable, value }];
  });
  if (lines.length === 0) return null;
  const { id: receiptId, supplierInvoiceNumber, supplierInvoiceDate } = receipt;
  return {
    receiptId,
    supplierInvoiceNumber,
    supplierInvoiceDate,
    value: valueOf(lines),
    lines: lines.map(({ value: _value, ...line }) => line),
  };
}

function valueOf(parts: { value: number }[]): number {
  return toRupees(sumInPaise(parts.map(({ value }) => value)));
}

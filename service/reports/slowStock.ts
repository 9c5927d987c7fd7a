/*
 * Lists what has lain in a branch without a buyer for a number of days, once as a report with
 * totals and once as rows for a spreadsheet. Both go through the same steps: the days are checked
 * and turned into a cutoff date, then the branch's stock rows are set against its last sales and
 * its arrivals, and the batches left over are merged into one item per product. Cost travels with
 * the items inside this code, but neither result hands it out per item.
 */
import {
  mostValuableFirst,
  type SlowStockItem,
  type SlowStockReport,
} from '@/features/reports/slowStock/slowStock';
import { addDays, todayIst } from '@/format/dates';
import type { Rupees } from '@/format/money';

import type { ReportSheet } from './reportCsv';
import { sumInPaise, toPaise, toRupees } from '../money/amounts';
import type { State } from '../records/state';
import { isKept } from '../sales/salesInvoice';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';
import { worthOfUnits } from '../stock/batch';
import { exactQuantity } from '../stock/quantity';

interface SlowItem extends SlowStockItem {
  /** Null when nobody knows what a part of it was bought for. */
  valueAtCost: Rupees | null;
}

/**
 * The stock of a branch that nobody has bought for so many days. Its cost is shown only to people who may see
 * money.
 */
export function slowStockReport(
  service: Service,
  branchId: string,
  days: string | undefined,
  showsCost: boolean,
): SlowStockReport {
  const items = slowItems(service, branchId, days);
  const costs = items.map(({ valueAtCost }) => valueAtCost);
  // One unknown cost makes the whole total unknown: with costs of 120 and null the report says
  // null, not 120.
  const isCosted = costs.every((cost) => cost !== null) && showsCost;
  // Every item loses its own cost here, even for those who may see the total.
  return {
    days: Number(days),
    valueAtMrp: toRupees(sumInPaise(items.map(({ valueAtMrp }) => valueAtMrp))),
    valueAtCost: isCosted ? toRupees(sumInPaise(costs)) : null,
    items: items.map(({ valueAtCost: _valueAtCost, ...item }) => item),
  };
}

/** The stock of a branch that nobody has bought for so many days, for a spreadsheet. */
export function slowStockSheet(service: Service, branchId: string, days: string | undefined): ReportSheet {
  return {
    headings: ['Item', 'On hand', 'Unit', 'Last sold', 'Nearest expiry', 'Value at MRP'],
    rows: slowItems(service, branchId, days).map((item) => [
      item.name,
      item.onHand,
      item.baseUnit,
      item.lastSold,
      item.nearestExpiry,
      item.valueAtMrp,
    ]),
  };
}

function slowItems({ state, now }: Service, branchId: string, asked: string | undefined): SlowItem[] {
  const days = Number(asked);
  // A missing value becomes NaN and an empty one 0, so both are refused, as is 7.5.
  if (!Number.isInteger(days) || days < 1) refuse('report.period_invalid');
  // Asked for 30 days on 10 March 2026, the cutoff is 8 February.
  return unsoldSince(state, branchId, addDays(todayIst(now()), -days));
}

/** What lay in the branch all that time and nobody bought. */
function unsoldSince(state: State, branchId: string, since: string): SlowItem[] {
  const lastSales = lastSalesOf(state, branchId);
  const arrivals = arrivalsOf(state, branchId);
  const items = new Map<string, SlowItem>();
  for (const { productId, batchId, quantity } of state.stock.where({ branchId })) {
    const product = state.products.get(productId);
    const batch = state.batches.get(batchId);
    // Sales count per product, not per batch: one strip sold from a new batch also keeps the old
    // batches off the list.
    const lastSold = lastSales.get(productId) ?? null;
    // A batch without a known arrival gets '', which sorts before every date, so it counts as old
    // stock.
    const isNew = (arrivals.get(batchId) ?? '') > since;
    // Both comparisons are strict: what arrived or was last sold on the cutoff day itself still
    // counts as slow.
    if (!product || !batch || quantity <= 0 || isNew || (lastSold && lastSold > since)) continue;

    const { atMrp, atCost } = worthOfUnits(product, batch, quantity);
    const item = items.get(productId);
    // For the first batch the earlier cost is undefined, which passes. Once a batch without a cost
    // has made it null, it stays null whatever follows.
    const isCosted = atCost !== null && item?.valueAtCost !== null;
    const earlier = item?.nearestExpiry;
    // Each further batch replaces the entry with one that includes it. Values are added in paise,
    // so that fractions of a rupee don't drift.
    items.set(productId, {
      productId,
      name: product.name,
      onHand: exactQuantity((item?.onHand ?? 0) + quantity),
      baseUnit: product.baseUnit,
      lastSold,
      nearestExpiry: earlier && earlier < batch.expiryDate ? earlier : batch.expiryDate,
      valueAtMrp: toRupees(toPaise(item?.valueAtMrp ?? 0) + atMrp),
      valueAtCost: isCosted ? toRupees(toPaise(item?.valueAtCost ?? 0) + atCost) : null,
    });
  }
  return mostValuableFirst([...items.values()]);
}

/** The last day on which the branch sold each product. */
function lastSalesOf({ invoices }: State, branchId: string): Map<string, string> {
  const days = new Map<string, string>();
  // A cancelled bill doesn't count as a sale.
  for (const { invoiceDate, lines } of invoices.where({ branchId, status: 'Posted' })) {
    for (const { productId } of lines.filter(isKept)) {
      if (invoiceDate > (days.get(productId) ?? '')) days.set(productId, invoiceDate);
    }
  }
  return days;
}

/** Since when each batch is in the branch's books: nobody knows how its opening stock had sold before. */
function arrivalsOf({ adjustments, receipts, transfers }: State, branchId: string): Map<string, string> {
  const days = new Map<string, string>();
  // Keeps the earliest day, so a batch that comes a second time doesn't look new again. '9999'
  // sorts after every date and lets the first one in.
  const arrive = (batchId: string | null, day: string) => {
    if (batchId && day < (days.get(batchId) ?? '9999')) days.set(batchId, day);
  };
  // Other adjustments give no arrival day; a batch known only from them counts as old.
  const opening = { branchId, reason: 'OpeningStock', status: 'Approved' } as const;
  for (const { decidedAt, lines } of adjustments.where(opening)) {
    for (const { batchId } of lines) if (decidedAt) arrive(batchId, todayIst(decidedAt));
  }
  for (const { supplierInvoiceDate, lines } of receipts.where({ branchId, status: 'Posted' })) {
    for (const { batchId } of lines) arrive(batchId, supplierInvoiceDate);
  }
  for (const { fromBranchId, receivedAt, lines } of transfers.where({ toBranchId: branchId })) {
    // Goods still on their way haven't arrived, and a move within the branch is no arrival.
    if (!receivedAt || fromBranchId === branchId) continue;
    for (const { batchId } of lines) arrive(batchId, todayIst(receivedAt));
  }
  return days;
}

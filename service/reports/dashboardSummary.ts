/*
 * Puts together one branch's figures for a given day: sales, low stock, adjustments that wait for
 * approval and, if the caller allows it, stock value and balances. The caller supplies both the
 * day and the decision about money; nothing here reads a clock or checks a right. dashboardSummary
 * collects the parts from the shared state, and stockValue goes through the branch's stock in two
 * passes, first adding up units per batch and then valuing each batch.
 */
import type { DashboardSummary, StockValue } from '@/features/home/dashboardSummary';

import { inRupees, salesByDay, type DaySales } from './salesDay';
import { balancesOf } from '../ledger/dues';
import { toRupees } from '../money/amounts';
import { ownRecords } from '../records/records';
import type { State } from '../records/state';
import type { Branch } from '../setup/branch';
import { settingsOf } from '../setup/settings';
import { expiryStatus, worthOfUnits } from '../stock/batch';
import { lowStockAt } from '../stock/reorderLevel';

/**
 * The figures of a branch for its home screen today. Whoever may not see money isn't told what is owed and
 * what the stock is worth.
 */
export function dashboardSummary(
  state: State,
  branch: Branch,
  today: string,
  showsMoney: boolean,
): DashboardSummary {
  // A period of one day, of which the first row is taken. The cast holds only if salesByDay also
  // gives a row for a day on which nothing was sold.
  const [sales] = salesByDay(state, branch.id, today, today) as [DaySales];
  const waiting = state.adjustments.where({ branchId: branch.id, status: 'Submitted' });
  // When showsMoney is false, the keys stock, payables and receivables don't exist in the result,
  // so readers must treat them as optional.
  return {
    date: today,
    sales: {
      ...inRupees(sales),
      cancelled: sales.cancelled,
      returns: sales.returns,
      creditSales: toRupees(sales.creditSales),
      collections: toRupees(sales.collections),
      payments: sales.payments.map((payment) => ({ ...payment, amount: toRupees(payment.amount) })),
    },
    lowStock: lowStockAt(state, branch.id, today).length,
    pendingApprovals: waiting.length,
    ...(showsMoney && {
      stock: stockValue(state, branch, today),
      payables: balancesOf(ownRecords(state.suppliers, branch), state.supplierLedger, today),
      receivables: balancesOf(ownRecords(state.customers, branch), state.customerLedger, today),
    }),
  };
}

/** What lies in a branch, at what it cost and at what it sells for. */
function stockValue(state: State, branch: Branch, today: string): StockValue {
  const { nearExpiryDays } = settingsOf(state, branch.organizationId);
  // The last three names are the results of expiryStatus and serve as keys below. Ok isn't
  // reported, but without it the sum for sound batches would have no place to go.
  const value = { atCost: 0, atMrp: 0, Expired: 0, NearExpiry: 0, Ok: 0 };
  const uncosted = new Set<string>();
  const units = new Map<string, number>();
  for (const { batchId, quantity } of state.stock.where({ branchId: branch.id })) {
    // Adds up a batch that lies in more than one place, so that it is valued and counted once.
    // Rows with nothing or less than nothing are left out.
    if (quantity > 0) units.set(batchId, (units.get(batchId) ?? 0) + quantity);
  }
  for (const [batchId, quantity] of units) {
    const batch = state.batches.get(batchId);
    const product = state.products.get(batch?.productId ?? '');
    // Stock whose batch or product can't be found adds to none of the figures, the count of
    // uncosted batches included.
    if (!batch || !product) continue;
    const { atMrp, atCost } = worthOfUnits(product, batch, quantity);
    value.atMrp += atMrp;
    value[expiryStatus(batch, today, nearExpiryDays)] += atMrp;
    // Here null means that the cost is unknown, not zero. Such a batch is missing from atCost, and
    // uncostedBatches tells how many there are.
    if (atCost === null) uncosted.add(batchId);
    else value.atCost += atCost;
  }
  return {
    atCost: toRupees(value.atCost),
    atMrp: toRupees(value.atMrp),
    nearExpiryAtMrp: toRupees(value.NearExpiry),
    expiredAtMrp: toRupees(value.Expired),
    uncostedBatches: uncosted.size,
  };
}

/*
 * Registers two read routes for a branch, both open to those with the reports.view right: one
 * tells how today stands, the other gives a row for each day of a period. Both draw on salesByDay
 * and shape its amounts with figuresOf, so the same day shows the same net sales in either answer.
 * Sums stay in the stored unit until the answer is built, where toRupees converts them. stockValue
 * and the balances are worked out only for users who may see money.
 */
import type { DashboardSummary, StockValue } from '@/features/home/dashboard/dashboardSummary';
import type { SalesSummaryDay } from '@/features/reports/salesDays/salesDay';
import { todayIst } from '@/format/dates';

import { checkPeriod } from './reportPeriod';
import { salesByDay, type DaySales } from './salesByDay';
import { balancesOf } from '../ledger/dues';
import { toRupees } from '../money/amounts';
import { ownRecords } from '../records/ownRecords';
import type { State } from '../records/state';
import type { Api } from '../server/api';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';
import { settingsOf } from '../setup/settings';
import { permissionsAt } from '../staff/rights';
import { expiryStatus, worthOfUnits } from '../stock/batch';
import { lowStockAt } from '../stock/lowStock';

/** How a branch is doing: today for its home screen, and day by day. */
export function dashboardRoutes({ get }: Api, service: Service): void {
  const { state, now } = service;

  get('/reports/dashboard', 'reports.view', ({ user, branch }): DashboardSummary => {
    // Read once per request, so that sales, low stock, expiry and balances all speak of the same
    // day.
    const today = todayIst(now());
    // The cast relies on salesByDay giving a row even for a day without sales; with an empty list,
    // reading sales.cancelled below would throw.
    const [sales] = salesByDay(state, branch.id, today, today) as [DaySales];
    const seesMoney = permissionsAt(state, user, branch.id).includes('reports.financial');
    const waiting = state.adjustments.where({ branchId: branch.id, status: 'Submitted' });
    // For a user without the money right the last three keys are missing altogether, because
    // spreading false adds nothing, and their sums are never computed.
    return {
      date: today,
      sales: {
        ...figuresOf(sales),
        cancelled: sales.cancelled,
        returns: sales.returns,
        creditSales: toRupees(sales.creditSales),
        collections: toRupees(sales.collections),
        payments: sales.payments.map((payment) => ({ ...payment, amount: toRupees(payment.amount) })),
      },
      lowStock: lowStockAt(state, branch.id, today).length,
      pendingApprovals: waiting.length,
      ...(seesMoney && {
        stock: stockValue(state, branch, today),
        payables: balancesOf(ownRecords(state.suppliers, user), state.supplierLedger, today),
        receivables: balancesOf(ownRecords(state.customers, user), state.customerLedger, today),
      }),
    };
  });

  get('/reports/sales-summary', 'reports.view', ({ branch, query }): { days: SalesSummaryDay[] } => {
    const { from, to } = checkPeriod(query, service);
    return {
      days: salesByDay(state, branch.id, from, to).map((day) => ({ date: day.date, ...figuresOf(day) })),
    };
  });
}

/**
 * Net sales are subtracted before the conversion, on the stored amounts. They go below zero on a
 * day that refunds more than it sells.
 */
function figuresOf({ invoices, sales, refunds }: DaySales) {
  return {
    invoices,
    sales: toRupees(sales),
    refunds: toRupees(refunds),
    netSales: toRupees(sales - refunds),
  };
}

/** What lies in a branch, at what it cost and at what it sells for. */
function stockValue(state: State, branch: Branch, today: string): StockValue {
  const { nearExpiryDays } = settingsOf(state, branch.organizationId);
  // Expired, NearExpiry and Ok must be spelt as expiryStatus returns them, since its result picks
  // the sum to add to.
  const value = { atCost: 0, atMrp: 0, Expired: 0, NearExpiry: 0, Ok: 0 };
  const uncosted = new Set<string>();
  const units = new Map<string, number>();
  for (const { batchId, quantity } of state.stock.where({ branchId: branch.id })) {
    // A batch can have several stock rows in a branch. Rows of 30, 20 and -5 count as 50 units:
    // those at or below zero are skipped, not subtracted.
    if (quantity > 0) units.set(batchId, (units.get(batchId) ?? 0) + quantity);
  }
  for (const [batchId, quantity] of units) {
    const batch = state.batches.get(batchId);
    const product = state.products.get(batch?.productId ?? '');
    if (!batch || !product) continue;
    const { atMrp, atCost } = worthOfUnits(product, batch, quantity);
    value.atMrp += atMrp;
    value[expiryStatus(batch, today, nearExpiryDays)] += atMrp;
    // A batch without a known cost still counts at its selling value. With one batch worth 1000
    // that cost 700 and another worth 500 of unknown cost, atMrp is 1500, atCost 700 and
    // uncostedBatches 1.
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

/*
 * Checks the texts made from one day's figures: the line of bills, its spoken form, the payment
 * segments and the summary for sending. The real `t` is used, so a change of wording in the texts
 * fails here as well as a change of logic.
 */
import { t } from '@/i18n/translate';

import type { DashboardSummary, TodaysSales } from './dashboardSummary';
import { daySummaryText } from './daySummaryText';
import { salesSummary, spokenSalesSummary } from './HeroCard';
import { paymentSegments } from './PaymentMixCard';

/**
 * The figures agree with each other: 18,520 less 120 of refunds is 18,400, which is also what cash
 * and UPI add up to.
 */
const sales: TodaysSales = {
  invoices: 24,
  cancelled: 2,
  returns: 1,
  refunds: 120,
  sales: 18_520,
  netSales: 18_400,
  creditSales: 0,
  collections: 500,
  payments: [
    { method: 'Cash', kind: 'Cash', amount: 10_000 },
    { method: 'UPI', kind: 'Upi', amount: 8400 },
  ],
};

it('tells of bills, cancellations and returns', () => {
  expect(salesSummary(t, sales)).toBe('24 invoices · 2 cancelled · 1 return (₹120.00)');
  expect(spokenSalesSummary(t, sales)).toBe('24 invoices, 2 cancelled, 1 return of ₹120.00');
});

// The amounts fall from 100 to 95, so the first four keep their names and the last two share the
// label 'Other'.
it('folds the fifth way to pay and all further ones into one', () => {
  const kinds = ['Cash', 'Upi', 'Card', 'Cheque', 'Wallet', 'Other'];
  const segments = paymentSegments(kinds.map((kind, index) => ({ method: kind, kind, amount: 100 - index })));
  expect(segments.map(({ label }) => label)).toEqual(['Cash', 'Upi', 'Card', 'Cheque', 'Other']);
});

it('writes the day in a few lines, without those that have nothing to say', () => {
  const summary: DashboardSummary = {
    date: '2025-03-15',
    sales,
    stock: { atCost: 0, atMrp: 0, nearExpiryAtMrp: 2300, expiredAtMrp: 0, uncostedBatches: 0 },
    lowStock: 1,
    pendingApprovals: 0,
  };
  // No approvals are pending, so that line is missing. Expired stock still shows ₹0.00, because
  // the near-expiry amount brings in the line that holds both.
  expect(daySummaryText(t, summary, 'Kothrud')).toBe(`Kothrud · 15 Mar 2025
Net sales ₹18,400.00 (24 bills)
Paid by: Cash ₹10,000.00, UPI ₹8,400.00
Refunds ₹120.00
Udhaar collected ₹500.00
Expired stock ₹0.00 · near expiry ₹2,300.00 (at MRP)
1 product low on stock`);
});

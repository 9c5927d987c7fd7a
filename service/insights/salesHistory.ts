import type { ForecastHistory } from '@/features/insights/forecasts/forecast';
import { addDays, dayNumber } from '@/format/days';

import type { State } from '../records/state';
import { salesByDay } from '../reports/salesByDay';
import type { Invoice } from '../sales/invoice';
import { exactQuantity } from '../stock/exactQuantity';

/** What forecasts look back on. */
export const HISTORY_DAYS = 90;
const REQUIRED_DAYS = 28;
const REQUIRED_SALE_DAYS = 3;
/** A branch that has sold nothing for longer isn't just closed for the holidays. */
const STALE_AFTER_DAYS = 7;

/** What was sold of one product, without what came back. */
interface Sold {
  units: number;
  bills: number;
}

/** The net sales of a branch day by day up to yesterday, in paise, and whether they are recent. */
export function salesHistory(state: State, branchId: string, today: string) {
  const days = salesByDay(state, branchId, addDays(today, -HISTORY_DAYS), addDays(today, -1));
  const through = days.findLast(({ invoices }) => invoices > 0)?.date ?? null;
  return {
    days: sinceFirstSale(days.map(({ invoices, sales, refunds }) => (invoices > 0 ? sales - refunds : 0))),
    through,
    stale: through !== null && (dayNumber(today) ?? 0) - (dayNumber(through) ?? 0) > STALE_AFTER_DAYS,
  };
}

/** What a branch sold of each product day by day up to yesterday, and on how many bills it stood. */
export function demandHistory(
  state: State,
  branchId: string,
  today: string,
  lookBack = HISTORY_DAYS,
): Map<string, { days: number[]; bills: number }> {
  const products = new Map<string, { days: number[]; bills: number }>();
  for (let day = 0; day < lookBack; day += 1) {
    const invoiceDate = addDays(today, day - lookBack);
    for (const [productId, { units, bills }] of state.invoices.digest({ branchId, invoiceDate }, unitsSold)) {
      const product = products.get(productId) ?? { days: Array<number>(lookBack).fill(0), bills: 0 };
      product.days[day] = units;
      product.bills += bills;
      products.set(productId, product);
    }
  }
  return new Map([...products].map(([id, { days, bills }]) => [id, { days: sinceFirstSale(days), bills }]));
}

function unitsSold(bills: Invoice[]): ReadonlyMap<string, Sold> {
  const products = new Map<string, Sold>();
  for (const { status, lines } of bills) {
    if (status !== 'Posted') continue;
    const onBill = new Set<string>();
    for (const { productId, baseUnits, returnedUnits } of lines) {
      const sold = products.get(productId) ?? { units: 0, bills: 0 };
      products.set(productId, {
        units: exactQuantity(sold.units + baseUnits - returnedUnits),
        bills: sold.bills + (onBill.has(productId) ? 0 : 1),
      });
      onBill.add(productId);
    }
  }
  return products;
}

/** Days before anything was sold say nothing of what will be. */
function sinceFirstSale(days: number[]): number[] {
  const first = days.findIndex((value) => value !== 0);
  return first === -1 ? [] : days.slice(first);
}

/** What a forecast needs, and how much of it there is. */
export function historyOf(days: number[]): ForecastHistory {
  return { days: days.length, requiredDays: REQUIRED_DAYS, requiredSaleDays: REQUIRED_SALE_DAYS };
}

export function isEnough(days: number[]): boolean {
  return days.length >= REQUIRED_DAYS && days.filter((value) => value > 0).length >= REQUIRED_SALE_DAYS;
}

import type { ForecastHistory } from '@/features/insights/forecasts/forecast';
import { addDays, dayNumber } from '@/format/dates';

import type { State } from '../records/state';
import { salesByDay } from '../reports/salesDay';
import { keptProducts, type Invoice } from '../sales/salesInvoice';
import { exactQuantity } from '../stock/quantity';
import { lotsAt, sellableUnits } from '../stock/sellingOrder';

/** What forecasts look back on. */
const HISTORY_DAYS = 90;

/** With less there is no forecast. */
const REQUIRED_DAYS = 28;
const REQUIRED_SALE_DAYS = 3;

/** A branch that has sold nothing for longer isn't just closed for the holidays. */
const STALE_AFTER_DAYS = 7;

/** How many days of sales are known, and how many a forecast needs. */
export function historyOf(sold: readonly number[]): ForecastHistory {
  return { days: sold.length, requiredDays: REQUIRED_DAYS, requiredSaleDays: REQUIRED_SALE_DAYS };
}

/** Whether a forecast can be made from what was sold day by day. */
export function isEnoughHistory(sold: readonly number[]): boolean {
  return sold.length >= REQUIRED_DAYS && sold.filter((value) => value > 0).length >= REQUIRED_SALE_DAYS;
}

/** The net sales of a branch day by day up to yesterday, and whether they are recent. */
export function salesHistory(state: State, branchId: string, today: string) {
  const days = salesByDay(state, branchId, addDays(today, -HISTORY_DAYS), addDays(today, -1));
  const through = days.findLast(({ invoices }) => invoices > 0)?.date ?? null;
  return {
    days: sinceFirstSale(days.map(({ invoices, sales, refunds }) => (invoices > 0 ? sales - refunds : 0))),
    through,
    stale: isStale(through, today),
  };
}

/** How a product sells at a branch. */
interface Demand {
  /** The units sold on each day, the earliest first. It ends before the days on which the product was sold out. */
  days: number[];
  /** For how many days up to yesterday the product has been sold out; `days` leaves them out. */
  stockOutDays: number;
  bills: number;
}

/** What a branch sold of each product day by day up to yesterday, and on how many bills it stood. */
export function demandHistory(
  state: State,
  branchId: string,
  today: string,
  lookBack = HISTORY_DAYS,
): Map<string, Demand> {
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
  const lots = lotsAt(state, branchId, [...products.keys()]);
  return new Map(
    [...products].map(([id, { days, bills }]) => {
      const all = sinceFirstSale(days);
      const isSoldOut = sellableUnits(lots.get(id) ?? [], today) === 0;
      const onSale = isSoldOut ? untilLastSale(all) : all;
      return [id, { days: onSale, stockOutDays: all.length - onSale.length, bills }];
    }),
  );
}

/** Whether forecasts stand on old sales; `through` is the last day with any. */
function isStale(through: string | null, today: string): boolean {
  return through !== null && (dayNumber(today) ?? 0) - (dayNumber(through) ?? 0) > STALE_AFTER_DAYS;
}

/** What was sold of one product, without what came back. */
interface Sold {
  units: number;
  bills: number;
}

function unitsSold(bills: Invoice[]): ReadonlyMap<string, Sold> {
  const products = new Map<string, Sold>();
  for (const bill of bills) {
    if (bill.status !== 'Posted') continue;
    const kept = keptProducts(bill);
    for (const { productId, baseUnits, returnedUnits } of bill.lines) {
      const sold = products.get(productId) ?? { units: 0, bills: 0 };
      products.set(productId, {
        units: exactQuantity(sold.units + baseUnits - returnedUnits),
        bills: sold.bills + (kept.delete(productId) ? 1 : 0),
      });
    }
  }
  return products;
}

/**
 * Lowers the best day to the second best: what a clinic or a health camp took on one day isn't expected
 * again.
 */
export function withoutOneOff(sold: readonly number[]): number[] {
  const [, nextBest = 0] = sold.toSorted((a, b) => b - a);
  return sold.map((value) => Math.min(value, nextBest));
}

/** Days before anything was sold say nothing of what will be. */
function sinceFirstSale(days: number[]): number[] {
  const first = days.findIndex((value) => value !== 0);
  return first === -1 ? [] : days.slice(first);
}

/** An empty shelf doesn't say that nobody asks for it any more. What sold for a short time only may well be over. */
function untilLastSale(days: number[]): number[] {
  const onSale = days.slice(0, days.findLastIndex((value) => value > 0) + 1);
  return isEnoughHistory(onSale) ? onSale : days;
}

/*
 * Turns the past sales of a branch into forecasts, in rupees for the branch as a whole and in
 * units for single products. Both read the history day by day up to yesterday and give back only a
 * status and that history when it is too short. Otherwise outlookOf picks the method and
 * forecastOf puts dates to its days. The number of days ahead is taken as given, so it has to go
 * through daysAhead first.
 */
import {
  LONGEST_HORIZON,
  type DemandForecast,
  type LikelyFigure,
  type ProductDemandForecast,
  type SalesForecast,
} from '@/features/insights/forecasts/forecast';
import { addDays, todayIst } from '@/format/dates';

import { demandHistory, historyOf, isEnoughHistory, salesHistory } from './forecastHistory';
import { outlookOf, type Outlook } from './forecastMethods';
import type { Product } from '../catalog/product';
import { toRupees } from '../money/amounts';
import { ownRecord, ownRecords } from '../records/records';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';
import { exactQuantity } from '../stock/quantity';

const NOT_ENOUGH = 'InsufficientHistory';

/** What a branch will probably sell from today on. */
export function salesForecast({ state, now }: Service, branch: Branch, days: number): SalesForecast {
  const today = todayIst(now());
  const { days: past, through, stale } = salesHistory(state, branch.id, today);
  const history = { ...historyOf(past), through, stale };
  if (!isEnoughHistory(past)) return { status: NOT_ENOUGH, days, history };
  const inRupees = ({ value, low, high }: LikelyFigure) => ({
    value: toRupees(value),
    low: toRupees(low),
    high: toRupees(high),
  });
  // Rounding comes before the conversion to rupees, so the days are whole numbers that add up to
  // the total.
  return {
    days,
    history,
    ...forecastOf(outlookOf(past, days, { round: Math.round, byDay: true }), today, inRupees),
  };
}

interface Wanted {
  /** The one product to forecast; without it, those that stand on most bills. */
  productId?: string;
  /**
   * Counts only without productId; left undefined, slice keeps the whole list.
   */
  limit?: number;
}

/** How much of its products a branch will probably need. */
export function demandForecast(
  { state, now }: Service,
  branch: Branch,
  days: number,
  { productId: onlyId, limit }: Wanted,
): DemandForecast {
  const today = todayIst(now());
  // Whether the history is stale is judged by the sales of the whole branch, not by each product.
  const { through, stale } = salesHistory(state, branch.id, today);
  const sold = demandHistory(state, branch.id, today);

  const forecast = ({ id: productId, name, baseUnit }: Product): ProductDemandForecast => {
    // A product without sales in the period has no entry, which counts as a history of 0 days.
    const past = sold.get(productId)?.days ?? [];
    const product = { productId, name, baseUnit, history: historyOf(past) };
    if (!isEnoughHistory(past)) return { ...product, status: NOT_ENOUGH };
    // Without byDay a method is judged by the sum over a tested span, where 3 too many on one day
    // and 3 too few on another cancel out.
    const outlook = outlookOf(past, days, { round: exactQuantity });
    return {
      ...product,
      ...forecastOf(outlook, today, (figure) => figure),
      pattern: outlook.isRare ? 'Intermittent' : 'Regular',
      candidates: outlook.candidates,
    };
  };

  const billsOf = ({ id }: Product) => sold.get(id)?.bills ?? 0;
  // A product asked for by its id skips the filter below, so one that never sold still gets an
  // answer. When none is found, the empty list flattens away and no product is forecast.
  const wanted = onlyId
    ? [ownRecord(state.products, branch, onlyId) ?? []].flat()
    : ownRecords(state.products, branch)
        .filter((product) => product.isActive && billsOf(product) > 0)
        .sort((a, b) => billsOf(b) - billsOf(a))
        .slice(0, limit);
  return { days, historyStale: stale, historyThrough: through, products: wanted.map(forecast) };
}

/** The number of days for which a request wants a forecast; refused when it is none, or too many. */
export function daysAhead(given: string | undefined): number {
  // A missing value becomes NaN and an empty one 0, so both are refused like 7.5 or a number
  // beyond the horizon.
  const days = Number(given);
  if (!Number.isInteger(days) || days < 1 || days > LONGEST_HORIZON) {
    refuse('forecast.days_invalid', { values: { maxDays: LONGEST_HORIZON } });
  }
  return days;
}

/**
 * The first point is today itself, as ahead starts at 0: seven days from 2026-03-10 end on
 * 2026-03-16.
 */
function forecastOf(
  { method, wapePercent, total, days }: Outlook,
  today: string,
  shown: (figure: LikelyFigure) => LikelyFigure,
) {
  return {
    status: 'Forecast',
    method,
    backtest: { wapePercent },
    total: shown(total),
    points: days.map((day, ahead) => ({ date: addDays(today, ahead), ...shown(day) })),
  };
}

import type {
  DemandForecast,
  LikelyFigure,
  ProductDemandForecast,
  SalesForecast,
} from '@/features/insights/forecasts/forecast';
import { todayIst } from '@/format/dates';
import { addDays } from '@/format/days';

import { historyOf, isEnoughHistory } from './enoughHistory';
import { outlookOf, type Outlook } from './forecastMethods';
import { demandHistory, salesHistory } from './salesHistory';
import type { Product } from '../catalog/product';
import { toRupees } from '../money/amounts';
import { ownRecord, ownRecords } from '../records/ownRecords';
import type { Api } from '../server/api';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';
import { exactQuantity } from '../stock/quantity';

const MOST_DAYS = 30;
const NOT_ENOUGH = 'InsufficientHistory';

/** What a branch will probably sell from today on, as a whole and of single products. */
export function forecastRoutes({ get }: Api, { state, now }: Service): void {
  get('/forecasts/sales', 'ai.forecast', ({ branch, query }): SalesForecast => {
    const days = daysAhead(query.days);
    const today = todayIst(now());
    const { days: past, through, stale } = salesHistory(state, branch.id, today);
    const history = { ...historyOf(past), through, stale };
    if (!isEnoughHistory(past)) return { status: NOT_ENOUGH, days, history };
    const inRupees = ({ value, low, high }: LikelyFigure) => ({
      value: toRupees(value),
      low: toRupees(low),
      high: toRupees(high),
    });
    return {
      days,
      history,
      ...forecastOf(outlookOf(past, days, { round: Math.round, byDay: true }), today, inRupees),
    };
  });

  get('/forecasts/demand', 'ai.forecast', ({ user, branch, query }): DemandForecast => {
    const days = daysAhead(query.days);
    const today = todayIst(now());
    const { through, stale } = salesHistory(state, branch.id, today);
    const sold = demandHistory(state, branch.id, today);

    const forecast = ({ id: productId, name, baseUnit }: Product): ProductDemandForecast => {
      const past = sold.get(productId)?.days ?? [];
      const product = { productId, name, baseUnit, history: historyOf(past) };
      if (!isEnoughHistory(past)) return { ...product, status: NOT_ENOUGH };
      const outlook = outlookOf(past, days, { round: exactQuantity });
      return {
        ...product,
        ...forecastOf(outlook, today, (figure) => figure),
        pattern: outlook.isRare ? 'Intermittent' : 'Regular',
        candidates: outlook.candidates,
      };
    };

    const billsOf = ({ id }: Product) => sold.get(id)?.bills ?? 0;
    const wanted = query.productId
      ? [ownRecord(state.products, user, query.productId) ?? []].flat()
      : ownRecords(state.products, user)
          .filter((product) => product.isActive && billsOf(product) > 0)
          .sort((a, b) => billsOf(b) - billsOf(a))
          .slice(0, Number(query.limit) || undefined);
    return { days, historyStale: stale, historyThrough: through, products: wanted.map(forecast) };
  });
}

function daysAhead(given: string | undefined): number {
  const days = Number(given);
  if (!Number.isInteger(days) || days < 1 || days > MOST_DAYS) {
    refuse('forecast.days_invalid', { values: { maxDays: MOST_DAYS } });
  }
  return days;
}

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

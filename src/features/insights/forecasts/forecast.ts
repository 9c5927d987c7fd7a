import type { ApiClient } from '@/api/createApiClient';
import { withoutNulls } from '@/api/withoutNulls';

/** What is expected, with the range in which it lies about four times out of five. */
export interface LikelyFigure {
  value: number;
  low: number;
  high: number;
}

export interface ForecastDay extends LikelyFigure {
  date: string;
}

export interface Backtest {
  /** The error on past weeks as a share of what was really sold; null when it couldn't be tested. */
  wapePercent: number | null;
}

export interface MethodCandidate extends Backtest {
  method: string;
}

/** How many days of sales are known, and how many a forecast needs. */
export interface ForecastHistory {
  days: number;
  requiredDays: number;
  requiredSaleDays: number;
}

/** Only with the status "Forecast" there is one: else the history says what is missing. */
interface Forecast {
  status: string;
  total?: LikelyFigure;
  /** One for each day. */
  points?: ForecastDay[];
  method?: string;
  backtest?: Backtest;
}

/** What a branch will sell in the next days. */
export interface SalesForecast extends Forecast {
  days: number;
  history: ForecastHistory & {
    /** The branch has sold nothing since `through`, for longer than a holiday. */
    stale: boolean;
    through: string | null;
  };
}

/** What will be sold of one product, in its base unit. */
export interface ProductDemandForecast extends Forecast {
  productId: string;
  name: string;
  baseUnit: string;
  /** "Intermittent" for what sells now and then. */
  pattern?: string;
  candidates?: MethodCandidate[];
  history: ForecastHistory;
}

export interface DemandForecast {
  days: number;
  historyStale: boolean;
  historyThrough: string | null;
  products: ProductDemandForecast[];
}

/** The numbers of days for which a forecast can be chosen. */
export const HORIZONS = [7, 14, 30] as const;
export type Horizon = (typeof HORIZONS)[number];
export const USUAL_HORIZON: Horizon = 14;
export const LONGEST_HORIZON: Horizon = 30;

/** The number of days with real sales that a chart shows before the forecast. */
export const SHOWN_HISTORY_DAYS = 28;

const TOP_MOVERS = 10;

export function fetchSalesForecast(api: ApiClient, branchId: string, days: Horizon): Promise<SalesForecast> {
  return api
    .get<SalesForecast>(`/api/v1/forecasts/sales?branchId=${branchId}&days=${days}`)
    .then(withoutNulls);
}

/** The demand for the products that the branch bills most often. */
export function fetchTopMovers(api: ApiClient, branchId: string, days: Horizon): Promise<DemandForecast> {
  return fetchDemand(api, `branchId=${branchId}&limit=${TOP_MOVERS}&days=${days}`);
}

export function fetchProductForecast(
  api: ApiClient,
  branchId: string,
  productId: string,
  days: Horizon,
): Promise<DemandForecast> {
  return fetchDemand(api, `branchId=${branchId}&productId=${productId}&days=${days}`);
}

function fetchDemand(api: ApiClient, query: string): Promise<DemandForecast> {
  return api.get<DemandForecast>(`/api/v1/forecasts/demand?${query}`).then(withoutNulls);
}

/** Whether a forecast could be made, and so has its figures. */
export function isMade<Made extends Forecast>(forecast: Made): forecast is Made & { total: LikelyFigure } {
  return forecast.status === 'Forecast' && Boolean(forecast.total);
}

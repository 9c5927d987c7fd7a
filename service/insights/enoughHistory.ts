import type { ForecastHistory } from '@/features/insights/forecasts/forecast';

const REQUIRED_DAYS = 28;
const REQUIRED_SALE_DAYS = 3;

/** What a forecast needs, and how much of it there is. */
export function historyOf(days: number[]): ForecastHistory {
  return { days: days.length, requiredDays: REQUIRED_DAYS, requiredSaleDays: REQUIRED_SALE_DAYS };
}

/** Whether a forecast can be made from what was sold day by day. */
export function isEnoughHistory(days: number[]): boolean {
  return days.length >= REQUIRED_DAYS && days.filter((value) => value > 0).length >= REQUIRED_SALE_DAYS;
}

/*
 * Turns the name of a sales period into its first and last date, its wording, and two flags for
 * the charts. Both ends are inclusive, and the dates are counted from the `today` passed in, not
 * from a clock. Three periods count days back, while the two month periods go through
 * `monthRange`.
 */
import { addDays } from '@/format/days';
import { t } from '@/i18n/translate';

import { monthLabel } from '../periods/periodTexts';
import { monthRange, type ReportRange } from '../periods/reportPeriod';
import { SALES_BACK } from '../salesDays/salesDay';

/** All of them lie within the days that are loaded. */
export const SALES_PERIODS = ['7d', '30d', '90d', 'month', 'lastMonth'] as const;
export type SalesPeriod = (typeof SALES_PERIODS)[number];

export interface SalesPeriodRange extends ReportRange {
  /** It runs to today, which is still growing. */
  partial: boolean;
  /** Its trend is drawn by weeks. */
  weekly: boolean;
  /** "Last 7 days" */
  scope: string;
}

export function periodRange(period: SalesPeriod, today: string): SalesPeriodRange {
  const toToday = { to: today, partial: true, weekly: false };
  // The pattern's length, 7, cuts "2025-03-15" down to "2025-03".
  const month = monthRange(today.slice(0, 'YYYY-MM'.length));
  switch (period) {
    case '30d':
      return { ...toToday, from: addDays(today, -29), scope: t('reports.sales.scope.last30') };
    case '90d': {
      const from = addDays(today, -SALES_BACK);
      return { ...toToday, from, weekly: true, scope: t('reports.sales.scope.last90') };
    }
    case 'month': {
      const scope = t('reports.sales.scope.monthSoFar', { month: monthLabel(today) });
      return { ...toToday, from: month.from, scope };
    }
    case 'lastMonth': {
      const last = monthRange(addDays(month.from, -1).slice(0, 'YYYY-MM'.length));
      return { ...last, partial: false, weekly: false, scope: monthLabel(last.from) };
    }
    // This is '7d', and today counts as one of the seven. A new period without a case of its own
    // would end up here too.
    default:
      return { ...toToday, from: addDays(today, -6), scope: t('reports.sales.scope.last7') };
  }
}

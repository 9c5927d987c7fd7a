import type { BusinessNarrative } from '@/features/insights/narrative/narrative';
import { todayIst } from '@/format/dates';
import { addDays } from '@/format/days';
import { isLanguage } from '@/i18n/languages';

import { writeWeek, type WeekFacts } from './narrativeTexts';
import { demandHistory } from './salesHistory';
import { toRupees } from '../money/amounts';
import { salesByDay, type DaySales } from '../reports/salesByDay';
import type { Api } from '../server/api';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';
import { lowStockAt } from '../stock/lowStock';

const WEEK = 7;

/** The last seven complete days of a branch in words. */
export function narrativeRoutes({ get }: Api, service: Service): void {
  get('/narratives/business', 'ai.forecast', ({ branch, query, may }): BusinessNarrative => {
    const { language } = query;
    if (!may('reports.view')) refuse('auth.permission_denied');
    if (!isLanguage(language)) return refuse('narrative.language_invalid');
    const { state, now } = service;
    const today = todayIst(now());
    const days = salesByDay(state, branch.id, addDays(today, -2 * WEEK), addDays(today, -1));
    const week = days.slice(WEEK);
    const best = week.reduce((highest, day) => (netOf(day) > netOf(highest) ? day : highest));
    const mostSold = [...demandHistory(state, branch.id, today, WEEK)].reduce<[string, number] | null>(
      (most, [productId, { bills }]) => (bills > (most?.[1] ?? 0) ? [productId, bills] : most),
      null,
    );
    const facts: WeekFacts = {
      branch: branch.name,
      bills: sum(week.map(({ invoices }) => invoices)),
      netSales: toRupees(sum(week.map(netOf))),
      netSalesBefore: toRupees(sum(days.slice(0, WEEK).map(netOf))),
      refunds: toRupees(sum(week.map(({ refunds }) => refunds))),
      bestDay: { date: best.date, netSales: toRupees(netOf(best)) },
      mostSold: mostSold && { name: state.products.get(mostSold[0])?.name ?? '', bills: mostSold[1] },
      lowStock: lowStockAt(state, branch.id, today).length,
    };
    return {
      source: 'Summary',
      fallbackReason: 'NotRequested',
      asOf: today,
      facts: { period: { from: addDays(today, -WEEK), to: addDays(today, -1) } },
      ...writeWeek(facts, language),
    };
  });
}

function netOf({ sales, refunds }: DaySales): number {
  return sales - refunds;
}

function sum(figures: number[]): number {
  return figures.reduce((total, figure) => total + figure, 0);
}

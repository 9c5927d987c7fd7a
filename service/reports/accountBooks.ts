/*
 * Answers three GET requests with the profit, the cash book and the day book of a branch as JSON.
 * Each needs the reports.financial permission and gets its days from spanOf. The cash book arrives
 * in paise and leaves in rupees, which is the work of cashBookIn.
 */
import type { CashBookReport, DayBookReport, ProfitReport } from '@/features/reports/accounts/books';
import type { ReportRange } from '@/features/reports/periods/reportPeriod';

import { dayBook } from './dayBook';
import { profitOf } from './profit';
import { spanOf } from './span';
import { toRupees } from '../money/amounts';
import { cashBook } from '../money/cashBook';
import type { State } from '../records/state';
import type { Api } from '../server/api';
import type { Service } from '../server/service';

/** The simple books of a branch: what it earned, what lay in the drawer, and all that it wrote down. */
export function accountBookRoutes({ get }: Api, service: Service): void {
  const { state } = service;

  get('/reports/profit', 'reports.financial', ({ branch, query }): ProfitReport =>
    profitOf(state, branch.id, spanOf(query, service)),
  );

  get('/reports/cash-book', 'reports.financial', ({ branch, query }): CashBookReport =>
    cashBookIn(state, branch.id, spanOf(query, service)),
  );

  // Turns round the order that dayBook gives.
  get('/reports/day-book', 'reports.financial', ({ branch, query }): DayBookReport => ({
    entries: dayBook(state, branch.id, spanOf(query, service)).reverse(),
  }));
}

/** In rupees, with the days on which something happened; the latest first. */
function cashBookIn(state: State, branchId: string, { from, to }: ReportRange): CashBookReport {
  const { opening, days } = cashBook(state, branchId, from, to);
  // Keeps null as null, so that an amount nobody knows is not shown as 0.
  const rupees = (paise: number | null) => (paise === null ? null : toRupees(paise));
  // A day without movement still counts if its drawer was counted, even at 0. Since filter returns
  // a new list, reversing it leaves the one from cashBook as it was.
  return {
    opening: rupees(opening),
    days: days
      .filter(({ cashIn, cashOut, counted }) => cashIn !== 0 || cashOut !== 0 || counted !== null)
      .reverse()
      .map(({ date, cashIn, cashOut, ...day }) => ({
        date,
        cashIn: toRupees(cashIn),
        cashOut: toRupees(cashOut),
        counted: rupees(day.counted),
        difference: rupees(day.difference),
        balance: rupees(day.balance),
      })),
  };
}

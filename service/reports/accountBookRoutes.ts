import type { CashBookReport, DayBookReport, ProfitReport } from '@/features/reports/accounts/accountBook';
import type { ReportRange } from '@/features/reports/periods/reportPeriod';

import { cashTable, dayBookTable, documentTable, expenseTable, onPaper, profitTable } from './accountFiles';
import { dayBook } from './dayBook';
import { profitOf } from './profit';
import { reportCsv } from './reportCsv';
import { spanOf } from './span';
import { toRupees } from '../money/amounts';
import { cashBook } from '../money/cashBook';
import { expensesIn } from '../money/expense';
import { reportHtml } from '../printing/reportHtml';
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

  get('/reports/day-book', 'reports.financial', ({ branch, query }): DayBookReport => ({
    entries: dayBook(state, branch.id, spanOf(query, service)).reverse(),
  }));

  get('/reports/accounts/print/html', 'reports.financial', ({ branch, query, reply }): string => {
    const span = spanOf(query, service);
    reply.type('text/html; charset=utf-8');
    return reportHtml(state, branch, {
      ...span,
      title: 'ACCOUNTS',
      tables: [...booksOf(branch.id, span), documentTable(dayBook(state, branch.id, span))].map(onPaper),
    });
  });

  get('/reports/accounts.csv', 'reports.financial', ({ branch, query, reply }): string => {
    const span = spanOf(query, service);
    const tables = [...booksOf(branch.id, span), dayBookTable(dayBook(state, branch.id, span))];
    const rows = tables.flatMap(({ title, headings, rows: written }) => [
      [],
      [title],
      headings.map((heading) => heading.replace('#', '')),
      ...written,
    ]);
    return reportCsv(reply, ['Accounts', branch.name, span.from, span.to], rows);
  });

  function booksOf(branchId: string, span: ReportRange) {
    return [
      profitTable(profitOf(state, branchId, span)),
      expenseTable(expensesIn(state, branchId, span)),
      cashTable(cashBookIn(state, branchId, span)),
    ];
  }
}

/** In rupees, with the days on which something happened; the latest first. */
function cashBookIn(state: State, branchId: string, { from, to }: ReportRange): CashBookReport {
  const { opening, countedSince, days } = cashBook(state, branchId, from, to);
  const rupees = (paise: number | null) => (paise === null ? null : toRupees(paise));
  return {
    opening: rupees(opening),
    countedSince,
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

/*
 * Registers the GET routes for the books of a branch: three answer with JSON, one with a printable
 * page and one with a CSV file. Each asks for the reports.financial permission and passes the
 * query through checkPeriod before it reads any figures. The page and the CSV share booksOf and
 * differ in the day book, which is summed up by kind on paper and listed by document in the CSV.
 */
import type { CashBookReport, DayBookReport, ProfitReport } from '@/features/reports/accounts/accountBook';
import type { ReportRange } from '@/features/reports/periods/reportPeriod';

import { cashTable, dayBookTable, documentTable, expenseTable, onPaper, profitTable } from './accountFiles';
import { dayBook } from './dayBook';
import { profitOf } from './profit';
import { reportCsv } from './reportCsv';
import { checkPeriod } from './reportPeriod';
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
    profitOf(state, branch.id, checkPeriod(query, service)),
  );

  get('/reports/cash-book', 'reports.financial', ({ branch, query }): CashBookReport =>
    cashBookIn(state, branch.id, checkPeriod(query, service)),
  );

  // The entries are turned round for this answer; the two files below keep the order in which
  // dayBook gives them.
  get('/reports/day-book', 'reports.financial', ({ branch, query }): DayBookReport => ({
    entries: dayBook(state, branch.id, checkPeriod(query, service)).reverse(),
  }));

  get('/reports/accounts/print/html', 'reports.financial', ({ branch, query, reply }): string => {
    const period = checkPeriod(query, service);
    reply.type('text/html; charset=utf-8');
    return reportHtml(state, branch, {
      ...period,
      title: 'ACCOUNTS',
      tables: [...booksOf(branch.id, period), documentTable(dayBook(state, branch.id, period))].map(onPaper),
    });
  });

  get('/reports/accounts.csv', 'reports.financial', ({ branch, query, reply }): string => {
    const period = checkPeriod(query, service);
    const tables = [...booksOf(branch.id, period), dayBookTable(dayBook(state, branch.id, period))];
    // Tables with different columns follow each other in one file, so each brings an empty row,
    // its title and its own headings. The mark for amounts is taken off: "#Amount" becomes
    // "Amount".
    const rows = tables.flatMap(({ title, headings, rows: written }) => [
      [],
      [title],
      headings.map((heading) => heading.replace('#', '')),
      ...written,
    ]);
    // The first row names the branch and the period instead of columns.
    return reportCsv(reply, ['Accounts', branch.name, period.from, period.to], rows);
  });

  // Fixes the order of the tables for both files: profit, expenses, cash.
  function booksOf(branchId: string, period: ReportRange) {
    return [
      profitTable(profitOf(state, branchId, period)),
      expenseTable(expensesIn(state, branchId, period)),
      cashTable(cashBookIn(state, branchId, period)),
    ];
  }
}

/** In rupees, with the days on which something happened; the latest first. */
function cashBookIn(state: State, branchId: string, { from, to }: ReportRange): CashBookReport {
  const { opening, countedSince, days } = cashBook(state, branchId, from, to);
  // Null means that no amount is known and must stay apart from 0, which is a real amount.
  const rupees = (paise: number | null) => (paise === null ? null : toRupees(paise));
  // A day stays if cash moved or was counted: one with nothing in or out but a count of 0 is kept,
  // because 0 is not null. The filter makes a new list, so reverse does not turn round the one
  // that cashBook returned.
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

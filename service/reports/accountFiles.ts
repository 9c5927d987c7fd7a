/*
 * Lays out the accounts of a branch as tables, once for paper and once for a spreadsheet. booksOf
 * builds the profit, expense and cash tables for both, and each caller adds its own form of the
 * day book: totals by kind on paper, single documents in the sheet. Dates stay in ISO form inside
 * the tables, and onPaper rewrites them as the last step for print. Labels that go through say
 * come out in English.
 */
import type { CashBookReport, DayBookEntry, ProfitReport } from '@/features/reports/accounts/accountBook';
import { categoryLabel } from '@/features/reports/accounts/expense';
import type { ReportRange } from '@/features/reports/periods/reportPeriod';
import { formatBusinessDate, isIsoDate } from '@/format/dates';
import { unbroken } from '@/format/lineBreaks';
import { formatQuantity } from '@/format/money';
import { translate, type Translate } from '@/i18n/translate';

import { dayBook } from './dayBook';
import { profitOf } from './profit';
import type { ReportSheet } from './reportCsv';
import { sumInPaise, toRupees } from '../money/amounts';
import { cashBookReport } from '../money/cashBook';
import { expensesIn, type Expense } from '../money/expense';
import type { PrintedReport } from '../printing/reportHtml';
import type { State } from '../records/state';
import type { Branch } from '../setup/branch';

/** A part of the accounts. The heading of a column of amounts begins with "#". */
interface AccountTable {
  title: string;
  headings: string[];
  /**
   * The cells of a row follow the order of the headings; null leaves a cell blank, which is not
   * the same as 0.
   */
  rows: (string | number | null)[][];
  /** Said in place of a table without rows. */
  empty: string;
  /** What else has to be known about its figures. */
  notes?: string[];
}

/** Files speak English, whatever the app does. */
const say: Translate = (key, options) => translate('en', key, options);

/** All books of a branch on paper. */
export function printedAccounts(state: State, branchId: string, period: ReportRange): PrintedReport {
  const documents = documentTable(dayBook(state, branchId, period));
  const tables = [...booksOf(state, branchId, period), documents].map(onPaper);
  return { ...period, title: 'ACCOUNTS', tables };
}

/** All books of a branch for a spreadsheet, with every single document. */
export function accountsSheet(state: State, { id, name }: Branch, period: ReportRange): ReportSheet {
  const tables = [...booksOf(state, id, period), dayBookTable(dayBook(state, id, period))];
  // The tables have different columns, so the sheet's own heading row carries the branch and
  // period, and the headings of each table go in as an ordinary row. A note becomes a row with a
  // single cell.
  return {
    headings: ['Accounts', name, period.from, period.to],
    rows: tables.flatMap(({ title, headings, rows, notes = [] }) => [
      [],
      [title],
      headings.map((heading) => heading.replace('#', '')),
      ...rows,
      ...notes.map((note) => [note]),
    ]),
  };
}

function booksOf(state: State, branchId: string, period: ReportRange): AccountTable[] {
  return [
    profitTable(profitOf(state, branchId, period)),
    expenseTable(expensesIn(state, branchId, period)),
    cashTable(cashBookReport(state, branchId, period)),
  ];
}

function profitTable(report: ProfitReport): AccountTable {
  // A report may come without expenses and net profit. Then no expense rows appear and the net
  // profit equals the gross profit, so the table still adds up.
  const { expensesByCategory = [], grossProfit, netProfit = grossProfit, uncostedUnits } = report;
  // What is taken off is written below zero, so the column reads as a sum: sales of 1000 and
  // returns of 50 give 1000, -50 and 950. Subtracting from 0 keeps an amount of 0 as plain 0,
  // where a minus sign would make it -0.
  return {
    title: say('reports.accounts.profit'),
    headings: ['', '#Amount'],
    rows: [
      [say('reports.accounts.sales'), report.sales],
      [say('reports.accounts.returns'), 0 - report.returns],
      [say('reports.accounts.netSales'), report.netSales],
      [say('reports.accounts.cost'), 0 - report.costOfGoodsSold],
      [say('reports.accounts.grossProfit'), grossProfit],
      ...expensesByCategory.map(({ category, amount }) => [categoryLabel(say, category), 0 - amount]),
      [say('reports.accounts.netProfit'), netProfit],
    ],
    empty: '',
    notes:
      uncostedUnits > 0 ? [say('reports.accounts.uncosted', { units: formatQuantity(uncostedUnits) })] : [],
  };
}

/**
 * Cancelled expenses are left out here, while dayBookTable keeps them and marks them.
 */
function expenseTable(expenses: Expense[]): AccountTable {
  return {
    title: say('reports.accounts.expenses'),
    headings: ['Date', 'Expense', 'Note', 'Paid by', '#Amount'],
    rows: expenses
      .filter(({ cancelled }) => !cancelled)
      .map(({ date, category, description, paymentMethod, amount }) => [
        date,
        categoryLabel(say, category),
        description,
        paymentMethod,
        amount,
      ]),
    empty: say('reports.accounts.noExpenseList'),
  };
}

function cashTable({ opening, days }: CashBookReport): AccountTable {
  // An opening of 0 still gets its row; null gets none. The amount stands in the sixth cell, under
  // the balance, where the days carry on from it.
  const begins = opening === null ? [] : [['Opening cash', null, null, null, null, opening]];
  // The report has the latest day first, but a running balance reads from the oldest down, so the
  // days are turned back. toReversed works on a copy and leaves the report alone. The opening row
  // counts as a row, so the table is without rows just when the opening is null and there are no
  // days.
  return {
    title: say('reports.accounts.cash-book'),
    headings: ['Date', '#In', '#Out', '#Counted', '#Short or over', '#Balance'],
    rows: [
      ...begins,
      ...days
        .toReversed()
        .map(({ date, cashIn, cashOut, counted, difference, balance }) => [
          date,
          cashIn,
          cashOut,
          counted,
          difference,
          balance,
        ]),
    ],
    empty: say('reports.accounts.noCash'),
  };
}

function dayBookTable(entries: DayBookEntry[]): AccountTable {
  // The number of an expense entry holds its category, which is why it is put into words here. A
  // cancelled document keeps its amount beside its status, so a sum over this column has to skip
  // those rows.
  return {
    title: say('reports.accounts.day-book'),
    headings: ['Date', 'Document', 'Number', 'Party', 'Status', '#Amount'],
    rows: entries.map(({ kind, number, date, party, cancelled, amount }) => [
      date,
      say(`reports.accounts.kinds.${kind}`),
      kind === 'Expense' ? categoryLabel(say, number) : number,
      party,
      cancelled ? say('reports.accounts.cancelled') : null,
      amount,
    ]),
    empty: say('reports.accounts.noEntries'),
  };
}

/** On paper a year's documents would fill hundreds of pages: there they are counted by their kind. */
function documentTable(entries: DayBookEntry[]): AccountTable {
  // Cancelled documents go before the kinds are gathered, so a kind with nothing but cancelled
  // documents has no row.
  const standing = entries.filter(({ cancelled }) => !cancelled);
  // A Set keeps the order in which values were added: the kinds stand in the order of their first
  // document.
  return {
    title: say('reports.accounts.day-book'),
    headings: ['Document', '#How many', '#Amount'],
    rows: [...new Set(standing.map(({ kind }) => kind))].map((kind) => {
      // Added in paise to avoid fractions that drift: 100.10 and 50.20 make 15030, which is
      // written as 150.3.
      const amounts = standing.filter((entry) => entry.kind === kind).map(({ amount }) => amount);
      return [
        say(`reports.accounts.kinds.${kind}`),
        formatQuantity(amounts.length),
        toRupees(sumInPaise(amounts)),
      ];
    }),
    empty: say('reports.accounts.noEntries'),
  };
}

/** The table with its days written for people; a spreadsheet wants them as they are. */
function onPaper({ rows, ...table }: AccountTable): AccountTable {
  // Goes by the form of the cell and not by its column, so numbers, nulls and other texts pass
  // unchanged.
  const written = (cell: AccountTable['rows'][number][number]) =>
    typeof cell === 'string' && isIsoDate(cell) ? unbroken(formatBusinessDate(cell)) : cell;
  return { ...table, rows: rows.map((row) => row.map(written)) };
}

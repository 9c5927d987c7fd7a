import type { CashBookReport, DayBookEntry, ProfitReport } from '@/features/reports/accounts/accountBook';
import { categoryLabel } from '@/features/reports/accounts/expense';
import { formatBusinessDate, isIsoDate } from '@/format/dates';
import { unbroken } from '@/format/words';
import { translate, type Translate } from '@/i18n/translate';

import { sumInPaise, toRupees } from '../money/amounts';
import type { Expense } from '../money/expense';

/** A part of the accounts. The heading of a column of amounts begins with "#". */
interface AccountTable {
  title: string;
  headings: string[];
  rows: (string | number | null)[][];
  /** Said in place of a table without rows. */
  empty: string;
}

/** Files speak English, whatever the app does. */
const say: Translate = (key, options) => translate('en', key, options);

export function profitTable(report: ProfitReport): AccountTable {
  const { expensesByCategory = [], grossProfit, netProfit = grossProfit } = report;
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
  };
}

export function expenseTable(expenses: Expense[]): AccountTable {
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

export function cashTable({ opening, days }: CashBookReport): AccountTable {
  const begins = opening === null ? [] : [['Opening cash', null, null, null, null, opening]];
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

export function dayBookTable(entries: DayBookEntry[]): AccountTable {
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
export function documentTable(entries: DayBookEntry[]): AccountTable {
  const standing = entries.filter(({ cancelled }) => !cancelled);
  return {
    title: say('reports.accounts.day-book'),
    headings: ['Document', '#How many', '#Amount'],
    rows: [...new Set(standing.map(({ kind }) => kind))].map((kind) => {
      const amounts = standing.filter((entry) => entry.kind === kind).map(({ amount }) => amount);
      return [say(`reports.accounts.kinds.${kind}`), String(amounts.length), toRupees(sumInPaise(amounts))];
    }),
    empty: say('reports.accounts.noEntries'),
  };
}

/** For people to read: a spreadsheet wants its dates as they are. */
export function onPaper({ rows, ...table }: AccountTable): AccountTable {
  const written = (cell: AccountTable['rows'][number][number]) =>
    typeof cell === 'string' && isIsoDate(cell) ? unbroken(formatBusinessDate(cell)) : cell;
  return { ...table, rows: rows.map((row) => row.map(written)) };
}

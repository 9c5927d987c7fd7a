/*
 * Records, lists and cancels what a branch spends on other things than goods. A new expense is
 * checked field by field, dated today and stored with whether it was cash, which the cash book
 * relies on. Cancelling only marks the record, so lists still show it while the cash book passes
 * over it.
 */
import { randomUUID } from 'node:crypto';

import {
  isExpenseCategory,
  latestFirst,
  LONGEST_TEXT,
  type Expense as ExpenseAnswer,
  type ExpenseRequest,
} from '@/features/reports/accounts/expense';
import type { ReportRange } from '@/features/reports/periods/reportPeriod';
import { isMoney } from '@/features/setup/paymentMethods/paymentMethod';
import { todayIst } from '@/format/dates';
import { optional } from '@/format/typed';

import { isAmount } from './amounts';
import { ownRecord } from '../records/records';
import type { State } from '../records/state';
import { daysOf } from '../reports/reportPeriod';
import { checkLength } from '../server/checkTexts';
import { fieldMessage, refuse } from '../server/refuse';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';
import { checkYearIsOpen } from '../setup/financialYear';

/** Money that a branch has spent on something other than goods. */
export interface Expense extends ExpenseAnswer {
  branchId: string;
  /** Whether it was paid from the cash drawer. */
  isCash: boolean;
  /**
   * The cash book compares this with the time of a count to tell whether the money had left the
   * drawer before it.
   */
  recordedAt: string;
}

/** What was spent in a period, the oldest first; with what was cancelled. */
export function expensesIn({ expenses }: State, branchId: string, period: ReportRange): Expense[] {
  // Looks up one day after another, so the order of the days gives the order of the result.
  return daysOf(period).flatMap((date) => expenses.where({ branchId, date }));
}

export function listedExpenses(state: State, branchId: string, period: ReportRange): ExpenseAnswer[] {
  // Sorting keeps the order of entries that compare as equal, so reversing first puts the later
  // recorded of them on top.
  return expensesIn(state, branchId, period).reverse().sort(latestFirst).map(shownExpense);
}

export function shownExpense(expense: Expense): ExpenseAnswer {
  // Takes off what only the service needs, so a new internal field of `Expense` has to be named
  // here too or it goes out with the answer.
  const { branchId: _branch, isCash: _isCash, recordedAt: _at, ...shown } = expense;
  return shown;
}

/** Records money that was spent today on something other than goods. */
export function recordExpense({ state, now }: Service, branch: Branch, given: ExpenseRequest): Expense {
  const { category, amount, paymentMethodId } = given;
  const description = optional(given.description);
  if (!isExpenseCategory(category)) invalid('category', fieldMessage('enum', { propertyName: 'Category' }));
  // `isAmount` lets negative amounts and 0 through, hence the second test.
  if (!isAmount(amount) || amount <= 0) {
    invalid('amount', fieldMessage('greaterThan', { propertyName: 'Amount', comparisonValue: 0 }));
  }
  checkLength('description', description, LONGEST_TEXT);
  // Null means that no payment method was given, which is allowed; undefined means that the given
  // one wasn't found, which is refused. The two must stay apart.
  const method = paymentMethodId ? ownRecord(state.paymentMethods, branch, paymentMethodId) : null;
  if (method === undefined) refuse('payment_method.not_found');
  if (method && !(isMoney(method) && method.isActive)) {
    invalid('paymentMethodId', fieldMessage('predicate', { propertyName: 'Payment method' }));
  }
  const date = todayIst(now());
  checkYearIsOpen(state, branch.organizationId, date);
  // Without a payment method `isCash` is false, so such an expense leaves the drawer's balance as
  // it is.
  return state.expenses.put({
    id: randomUUID(),
    branchId: branch.id,
    version: 1,
    date,
    recordedAt: new Date(now()).toISOString(),
    category,
    description,
    paymentMethod: method?.name ?? null,
    isCash: method?.kind === 'Cash',
    amount,
    cancelled: false,
    cancelReason: null,
  });
}

/** Takes an expense out of the books; it stays on record. */
export function cancelExpense(state: State, expense: Expense, cancelReason: string): Expense {
  const { organizationId = '' } = state.branches.get(expense.branchId) ?? {};
  // The year of the expense's own date must be open, not today's, because cancelling changes the
  // books of that day.
  checkYearIsOpen(state, organizationId, expense.date);
  if (expense.cancelled) refuse('concurrency_conflict');
  checkLength('reason', cancelReason, LONGEST_TEXT);
  // The version is stored as it came in, so the caller has to raise it before.
  return state.expenses.put({ ...expense, cancelled: true, cancelReason });
}

function invalid(field: string, said: string): never {
  return refuse('validation_failed', { errors: { [field]: [said] } });
}

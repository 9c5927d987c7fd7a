/*
 * Connects the expense routes with the functions that do the work, all under the same permission.
 * Answers pass through `shownExpense`, directly or within the list, so internal fields stay here.
 */
import type { ExpenseRequest } from '@/features/reports/accounts/expense';

import { cancelExpense, listedExpenses, recordExpense, shownExpense } from './expense';
import { checkPeriod } from '../reports/reportPeriod';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { requiredTexts } from '../server/checkTexts';
import { nextVersion } from '../server/nextVersion';
import type { Service } from '../server/service';

export function expenseRoutes({ get, post }: Api, service: Service): void {
  const { state } = service;
  // An expense is only reached from the list of them, so the general "not found" says enough.
  const expenses = byId(state.expenses, 'not_found');

  get('/accounts/expenses', 'reports.financial', ({ branch, query }) =>
    listedExpenses(state, branch.id, checkPeriod(query, service)),
  );

  post('/accounts/expenses', 'reports.financial', ({ branch, body }) =>
    shownExpense(recordExpense(service, branch, body as ExpenseRequest)),
  );

  post('/accounts/expenses/:id/cancel', 'reports.financial', expenses, (expense, { body }) => {
    // The next version goes into a copy that is handed on, since `cancelExpense` stores the
    // version it is given. The stored expense stays unchanged when the reason or a later check is
    // refused.
    const version = nextVersion(expense, body);
    const { reason } = requiredTexts(body, 'reason');
    return shownExpense(cancelExpense(state, { ...expense, version }, reason.trim()));
  });
}

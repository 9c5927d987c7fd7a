import type { Expense as ExpenseAnswer, ExpenseRequest } from '@/features/reports/accounts/expense';

import { cancelExpense, expensesIn, recordExpense, type Expense } from './expense';
import { checkPeriod } from '../reports/reportPeriod';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { nextVersion } from '../server/nextVersion';
import { requiredTexts } from '../server/requiredTexts';
import type { Service } from '../server/service';

export function expenseRoutes({ get, post }: Api, service: Service): void {
  const { state } = service;
  // Nobody comes to an expense but from the list of them.
  const expenses = byId(state.expenses, 'not_found');

  get('/accounts/expenses', 'reports.financial', ({ branch, query }) =>
    expensesIn(state, branch.id, checkPeriod(query, service)).reverse().map(answer),
  );

  post('/accounts/expenses', 'reports.financial', ({ branch, body }) =>
    answer(recordExpense(service, branch, body as ExpenseRequest)),
  );

  post('/accounts/expenses/:id/cancel', 'reports.financial', expenses, (expense, { body }) => {
    const version = nextVersion(expense, body);
    const { reason } = requiredTexts(body, 'reason');
    return answer(cancelExpense(state, { ...expense, version }, reason.trim()));
  });
}

function answer({ branchId: _branch, isCash: _isCash, recordedAt: _at, ...expense }: Expense): ExpenseAnswer {
  return expense;
}

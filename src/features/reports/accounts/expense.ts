import type { ApiClient } from '@/api/createApiClient';
import type { PaymentMethod } from '@/features/setup/paymentMethods/paymentMethod';
import type { Rupees } from '@/format/money';
import type { Translate } from '@/i18n/translate';

/** The categories of expenses, in the order in which they are offered. */
export const EXPENSE_CATEGORIES = [
  'Rent',
  'Salary',
  'Electricity',
  'Phone',
  'Transport',
  'Repairs',
  'Stationery',
  'BankCharges',
  'Other',
] as const;

export type ExpenseCategory = (typeof EXPENSE_CATEGORIES)[number];

/** The longest description, reason or note, in letters. */
export const LONGEST_TEXT = 500;

/** What a branch spends: its expenses, and the points with which customers pay. Nobody enters those. */
export type SpendingCategory = ExpenseCategory | 'Points';

export interface Expense {
  id: string;
  version: number;
  date: string;
  category: ExpenseCategory;
  description: string | null;
  /** The name of the payment method. */
  paymentMethod: string | null;
  amount: Rupees;
  cancelled: boolean;
  cancelReason: string | null;
}

/** Compares two expenses, to sort the latest first. */
export function latestFirst(a: Expense, b: Expense): number {
  return b.date.localeCompare(a.date);
}

export interface ExpenseRequest {
  branchId: string;
  /** Always the server's today. */
  date: null;
  category: ExpenseCategory;
  description: string | null;
  amount: Rupees;
  paymentMethodId: string | null;
}

/** An expense as it is typed. */
export interface ExpenseFields {
  category: ExpenseCategory;
  amount: string;
  description: string;
}

export const BLANK_EXPENSE: ExpenseFields = { category: 'Rent', amount: '', description: '' };

/** The id of the method with which an expense was paid: cash until another one is chosen. */
export function paidWith(
  methods: readonly Pick<PaymentMethod, 'id' | 'kind'>[],
  chosenId: string | undefined,
): string | null {
  const usual = methods.find(({ kind }) => kind === 'Cash');
  return (methods.find(({ id }) => id === chosenId) ?? usual)?.id ?? null;
}

export function recordExpense(
  api: ApiClient,
  expense: ExpenseRequest,
  idempotencyKey: string,
): Promise<true> {
  return api.send('POST', '/api/v1/accounts/expenses', expense, { idempotencyKey });
}

export function cancelExpense(
  api: ApiClient,
  { id, version }: Expense,
  reason: string,
  idempotencyKey: string,
): Promise<true> {
  return api.send('POST', `/api/v1/accounts/expenses/${id}/cancel`, { reason, version }, { idempotencyKey });
}

export function isExpenseCategory(category: unknown): category is ExpenseCategory {
  return (EXPENSE_CATEGORIES as readonly unknown[]).includes(category);
}

/** The name of a category; one that we don't know is shown as it came. */
export function categoryLabel(t: Translate, category: string): string {
  return isExpenseCategory(category) || category === 'Points'
    ? t(`reports.accounts.categories.${category}`)
    : category;
}

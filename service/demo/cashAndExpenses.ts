/*
 * Records the expenses of the first branch for last month and this month, and a week of evening
 * cash counts for the second branch. Both are done through the money functions with a service set
 * to the past day, so the requests carry no date of their own. The two halves touch different
 * branches and do not depend on one another.
 */
import type { ExpenseCategory } from '@/features/reports/accounts/expense';
import { addDays, dayNumber } from '@/format/dates';
import type { Rupees } from '@/format/money';

import type { Demo } from './demo';
import { BRANCHES, PHARMACY } from './organizations';
import { BANK_TRANSFER } from './settings';
import { toRupees } from '../money/amounts';
import { cashBook } from '../money/cashBook';
import { countCash } from '../money/cashCount';
import { cancelExpense, recordExpense } from '../money/expense';

/**
 * Without a paymentMethodId the expense is paid in cash, and without a description it is recorded
 * with null.
 */
interface MonthlyExpense {
  /** The day of the month on which it is paid. */
  day: number;
  category: ExpenseCategory;
  amount: Rupees;
  description?: string;
  paymentMethodId?: string;
}

const UPI = `${PHARMACY}-upi`;
const CASH = `${PHARMACY}-cash`;
/**
 * Taken by position, so the order of BRANCHES decides which branch has the expenses and which one
 * counts its drawer.
 */
const [KOTHRUD, BANER] = BRANCHES;

/** What the largest branch pays every month. */
const EXPENSES: MonthlyExpense[] = [
  { day: 1, category: 'Rent', amount: 12_000, paymentMethodId: BANK_TRANSFER },
  { day: 1, category: 'Transport', amount: 180, description: 'Auto to the wholesale market' },
  { day: 3, category: 'Salary', amount: 16_500, description: 'Pooja', paymentMethodId: BANK_TRANSFER },
  { day: 8, category: 'Electricity', amount: 2840, paymentMethodId: UPI },
  { day: 12, category: 'Phone', amount: 999, paymentMethodId: UPI },
  { day: 17, category: 'Stationery', amount: 240, description: 'Paper rolls' },
  { day: 17, category: 'Stationery', amount: 240, description: 'Paper rolls' },
  { day: 24, category: 'Repairs', amount: 650, description: 'Fridge door seal' },
];

/** What each evening's count found too much or too little; the first one opened the book. */
const EVENINGS = [0, 0, -20, 0, 0, 50, 0];
/**
 * In rupees, and used when the cash book has no balance yet for the evening.
 */
const FIRST_COUNT = 3000;

/** The expenses of this and the last month. One branch counts its drawer every evening, the others never have. */
export function demoCashAndExpenses({ state, now, today, past }: Demo): void {
  // The first seven characters of the date are its year and month. For 2026-03-10 this gives
  // 2026-03-01, and the day before that, 2026-02-28, leads to 2026-02-01 for last month.
  const thisMonth = `${today.slice(0, 'YYYY-MM'.length)}-01`;
  const lastMonth = `${addDays(thisMonth, -1).slice(0, 'YYYY-MM'.length)}-01`;
  for (const month of [lastMonth, thisMonth]) {
    for (const { day, category, amount, description = null, paymentMethodId = CASH } of EXPENSES) {
      // Negative for a day still to come: on 2026-03-10 the 17th of this month gives -7, while the
      // 17th of February gives 21.
      const daysAgo = (dayNumber(today) ?? 0) - (dayNumber(addDays(month, day - 1)) ?? 0);
      const service = past(daysAgo, '09:40');
      // Skips what would be paid after the pharmacy opens, including an expense of today if it is
      // not yet 09:40.
      if (service.now() > now) continue;
      const request = { branchId: KOTHRUD.id, date: null, category, amount, description, paymentMethodId };
      recordExpense(service, KOTHRUD, request);
    }
  }
  // Paper rolls are listed twice on the 17th on purpose. Last month is recorded first and its 17th
  // is past on whatever day this runs, so there is a second entry to cancel.
  const twice = state.expenses.where({ branchId: KOTHRUD.id, category: 'Stationery' })[1];
  if (twice) cancelExpense(state, twice, 'Typed twice');

  // Runs from seven days ago to yesterday, so the book of an evening already holds the counts
  // before it.
  EVENINGS.forEach((difference, index) => {
    const daysAgo = EVENINGS.length - index;
    const date = addDays(today, -daysAgo);
    const balance = cashBook(state, BANER.id, date, date).days[0]?.balance;
    // The balance is converted to rupees before the difference is added. The -20 at index 2 makes
    // the count of 5 days ago 20 rupees less than the book says.
    const counted = balance == null ? FIRST_COUNT : toRupees(balance) + difference;
    countCash(past(daysAgo, '21:30'), BANER, { branchId: BANER.id, date: null, counted, note: null });
  });
}

import { sumOfRupees, type Rupees } from '@/format/money';

/** What is owed on one account. */
interface Dues {
  /** Negative when more was paid than was owed. */
  balance: Rupees;
  overdue: Rupees | null;
  /** Without what is overdue already. */
  dueWithin7Days: number | null;
}

/** What is owed on many accounts together, by when it falls due. */
export interface Ageing {
  owed: Rupees;
  overdue: Rupees;
  /** Due within the next 7 days. */
  week: number;
  later: number;
}

/** Adds up what is owed by when it falls due. Advances of some don't lower the debts of others. */
export function ageingOf(accounts: readonly Dues[] = []): Ageing {
  const owing = accounts.filter(({ balance }) => balance > 0);
  const sumOf = (part: keyof Dues) => sumOfRupees(owing.map((account) => Math.max(0, Number(account[part]))));
  const [owed, overdue, week] = [sumOf('balance'), sumOf('overdue'), sumOf('dueWithin7Days')];
  return { owed, overdue, week, later: Math.max(0, sumOfRupees([owed, -overdue, -week])) };
}

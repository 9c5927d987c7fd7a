import type { Rupees } from '@/format/money';

/** One line of the account that a customer has with the pharmacy, or the pharmacy with a supplier. */
export interface StatementEntry {
  /** A kind that we don't know is shown by its own name. */
  type: string;
  /** YYYY-MM-DD */
  date: string;
  dueDate: string | null;
  /** Positive when more is owed after it. */
  amount: Rupees;
  /** What is owed after this entry. */
  balance: Rupees;
  /** The number of the document that it comes from. */
  reference: string | null;
  /** The document; what takes all or some of it back names the same one. */
  sourceId: string;
}

export interface Statement {
  /** Negative when more was paid than was owed. */
  closingBalance: number;
  /** The oldest first. */
  lines: StatementEntry[];
  dues: {
    overdue: Rupees;
    /** Without what is overdue already. */
    dueWithin7Days: number;
    /** YYYY-MM-DD */
    oldestUnpaidDueDate: string | null;
  };
}

export function entryKey({ sourceId, type, reference }: StatementEntry): string {
  return `${sourceId} ${type} ${reference}`;
}

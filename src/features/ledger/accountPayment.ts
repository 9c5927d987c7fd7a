import { isIsoDate } from '@/format/dates';
import type { Rupees } from '@/format/money';
import { optional, parseDecimal } from '@/format/typed';

import type { PaymentMethod } from '../setup/paymentMethods/paymentMethod';

/** Money towards an account, as it is typed. */
export interface TypedPayment {
  amount: string;
  methodId: string;
  /** UTR or cheque number. */
  reference: string;
  /** YYYY-MM-DD */
  date: string;
  /** More than what is owed may be paid. */
  isAdvance: boolean;
}

/** An empty payment of today. The method has to be chosen. */
export function blankPayment(today: string): TypedPayment {
  return { amount: '', methodId: '', reference: '', date: today, isAdvance: false };
}

/** Money towards an account as the server takes it. */
export interface AccountPayment {
  amount: Rupees;
  paymentMethodId: string;
  reference: string | null;
  /** YYYY-MM-DD */
  date: string;
  /** Whether more than what is owed may be paid. */
  allowAdvance: boolean;
}

/** Whether a payment can be taken back: whenever it was made, but only once. */
export function mayCancel({ status }: { status: 'Posted' | 'Cancelled' }): boolean {
  return status === 'Posted';
}

export function toAccountPayment({
  amount,
  methodId,
  reference,
  date,
  isAdvance,
}: TypedPayment): AccountPayment {
  return {
    amount: parseDecimal(amount) ?? 0,
    paymentMethodId: methodId,
    reference: optional(reference),
    date,
    allowAdvance: isAdvance,
  };
}

export interface PaymentTerms {
  /** Negative when more was paid than was owed. */
  balance: Rupees;
  methods: readonly PaymentMethod[];
  today: string;
}

/** Which fields of a payment on account are wrong, by the names under which they were typed. */
export function paymentFaults(
  { amount, paymentMethodId, reference, date, allowAdvance }: AccountPayment,
  { balance, methods, today }: PaymentTerms,
): Record<keyof TypedPayment, boolean> {
  const method = methods.find(({ id }) => id === paymentMethodId);
  return {
    amount: !(amount > 0),
    methodId: !method,
    reference: Boolean(method?.requiresReference) && !optional(reference),
    date: !isIsoDate(date) || date > today,
    isAdvance: amount > balance && !allowAdvance,
  };
}

/**
 * Whether the typed amount is more than what is owed, and no advance was agreed on. This is a warning while
 * the amount is typed; only a save is refused for it.
 */
export function isAboveBalance(faults: ReturnType<typeof paymentFaults>): boolean {
  return !faults.amount && faults.isAdvance;
}

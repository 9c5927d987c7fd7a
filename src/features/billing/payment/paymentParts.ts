import type { PaymentMethod } from '@/features/setup/paymentMethods/paymentMethod';
import { parseDecimal } from '@/format/typed';
import { newId } from '@/platform/newId';

/** One part of the money for a bill, as typed. */
export interface PaymentPart {
  key: string;
  methodId: string;
  /** Rupees. */
  amount: string;
  /** The number of the transfer, slip or cheque. */
  reference: string;
  /** The cash that the customer handed over. */
  tendered: string;
}

export function newPart(methodId: string, amount: number): PaymentPart {
  return { key: newId(), methodId, amount: amount > 0 ? String(amount) : '', reference: '', tendered: '' };
}

/** Rupees, a half paisa going up. */
export function toPaisa(rupees: number): number {
  return Math.round(rupees * 100) / 100;
}

/** A typed amount; what is no number counts as nothing. */
export function amountOf({ amount }: Pick<PaymentPart, 'amount'>): number {
  return parseDecimal(amount) || 0;
}

export function paidIn(rows: readonly PaymentPart[]): number {
  return rows.reduce((sum, row) => sum + amountOf(row), 0);
}

/** What is still to pay; negative when it is more than the bill. */
export function remainingOf(payable: number, rows: readonly PaymentPart[]): number {
  return toPaisa(payable - paidIn(rows));
}

/**
 * The parts when the bill costs more than before, or less: cash changes hands last, so it makes up the difference.
 * Undefined when that is more than it can give back.
 */
export function withMore(
  difference: number,
  rows: readonly PaymentPart[],
  offered: readonly PaymentMethod[],
): PaymentPart[] | undefined {
  const isCash = ({ methodId }: PaymentPart) =>
    offered.some(({ id, kind }) => id === methodId && kind === 'Cash');
  const changed = rows.findLast(isCash) ?? rows.at(-1);
  const amount = changed && toPaisa(amountOf(changed) + difference);
  if (!amount || amount < 0) return undefined;
  return rows.map((row) => (row === changed ? { ...row, amount: String(amount) } : row));
}

/** Another part for what is still to pay, with a method that isn't in use yet. */
export function withAnother(
  remaining: number,
  rows: readonly PaymentPart[],
  offered: readonly PaymentMethod[],
): PaymentPart[] {
  const unused = offered.find(({ id }) => rows.every(({ methodId }) => methodId !== id));
  const method = unused ?? offered[0];
  return method ? [...rows, newPart(method.id, remaining)] : [...rows];
}

import type { PaymentMethod } from '@/features/setup/paymentMethods/paymentMethod';
import { formatInr, sumOfRupees, type Rupees } from '@/format/money';
import { optional, parseDecimal } from '@/format/typed';
import { message, type MessageDescriptor } from '@/i18n/message';
import type { Translate } from '@/i18n/translate';
import { newId } from '@/platform/newId';
import { readSecret, writeSecret } from '@/platform/secureStore';

import type { SalePayment } from '../bill/saleRequest';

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

export interface Buyer {
  hasCustomer: boolean;
  /** What the customer's points are worth. */
  loyaltyValue: Rupees;
}

/**
 * The methods with which a bill can be paid: on credit only by a known customer, with points only by one who
 * has some.
 */
export function offeredMethods(
  methods: readonly PaymentMethod[],
  { hasCustomer, loyaltyValue }: Buyer,
): PaymentMethod[] {
  const isOffered: Record<string, boolean> = { Credit: hasCustomer, Points: loyaltyValue > 0 };
  return methods.filter(({ isActive, kind }) => isActive && (isOffered[kind] ?? true));
}

/** The method that a payment starts with: the one used last, unless it is credit or points; else cash. */
export function usualMethod(
  offered: readonly PaymentMethod[],
  lastId: string | null,
): PaymentMethod | undefined {
  return (
    offered.find(({ id, kind }) => id === lastId && kind !== 'Credit' && kind !== 'Points') ??
    offered.find(({ kind }) => kind === 'Cash') ??
    offered[0]
  );
}

const LAST_PAYMENT_SERVICE = 'com.tarvelo.mobile.last-payment-method';

/** The id of the method that was used last on this device; null when that isn't known. */
export function getLastPaymentMethod(): Promise<string | null> {
  return readSecret(LAST_PAYMENT_SERVICE).catch(() => null);
}

/**
 * Remembers the method that was used last on this device. Never fails: without it the next payment starts
 * with cash.
 */
export function setLastPaymentMethod(id: string): Promise<void> {
  return writeSecret(LAST_PAYMENT_SERVICE, id).catch(() => undefined);
}

/** The typed amount of a payment; 0 when it is no number. */
export function amountOf({ amount }: Pick<PaymentPart, 'amount'>): Rupees {
  return parseDecimal(amount) || 0;
}

export function paidIn(rows: readonly PaymentPart[]): number {
  return sumOfRupees(rows.map(amountOf));
}

/** The amount that is still to pay; negative when more than the bill is paid. */
export function remainingOf(payable: Rupees, rows: readonly PaymentPart[]): Rupees {
  return sumOfRupees([payable, -paidIn(rows)]);
}

/**
 * The parts of a payment after the price has risen by `difference`, or fallen: cash, which changes
 * hands last, makes up for it. Undefined when that part isn't large enough.
 */
export function withMore(
  difference: number,
  rows: readonly PaymentPart[],
  offered: readonly PaymentMethod[],
): PaymentPart[] | undefined {
  const isCash = ({ methodId }: PaymentPart) =>
    offered.some(({ id, kind }) => id === methodId && kind === 'Cash');
  const changed = rows.findLast(isCash) ?? rows.at(-1);
  const amount = changed && sumOfRupees([amountOf(changed), difference]);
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

/** The changes when a part is paid with another method: it takes over what the whole bill still lacks. */
export function paidInstead(
  part: PaymentPart,
  { id }: Pick<PaymentMethod, 'id'>,
  remaining: number,
): Partial<PaymentPart> {
  return { methodId: id, amount: String(sumOfRupees([amountOf(part), remaining])), tendered: '' };
}

/** A round amount that a customer may hand over. */
interface TenderOption {
  /** "exact", or the amount. */
  key: string;
  /** As it would be typed. */
  value: string;
  label: string;
}

const NOTES = [10, 50, 100, 500];

/** What a customer is likely to pay an amount with: just that, or the next notes above it. */
export function tenderOptions(amount: number, t: Translate): TenderOption[] {
  if (!(amount > 0)) return [];
  const rounded = NOTES.map((note) => (Math.floor(amount / note) + 1) * note);
  return [
    { key: 'exact', value: String(sumOfRupees([amount])), label: t('billing.payment.exact') },
    ...[...new Set(rounded)].map((sum) => ({
      key: String(sum),
      value: String(sum),
      label: formatInr(sum, { decimals: 0 }),
    })),
  ];
}

/** What a payment can be saved with, or what is missing. */
type PaymentCheck =
  | { payments: SalePayment[] }
  | { problem: MessageDescriptor }
  /** The row whose reference is missing. */
  | { problem: null; rowKey: string; method: string };

/** Turns the typed parts into payments, or gives the first thing that is wrong with them. */
export function checkPayment(
  payable: number,
  rows: readonly PaymentPart[],
  offered: readonly PaymentMethod[],
): PaymentCheck {
  const payments: SalePayment[] = [];
  // A bill of nothing is saved without any payment.
  const needed = payable > 0 ? rows : rows.filter((row) => parseDecimal(row.amount));

  for (const row of needed) {
    const method = offered.find(({ id }) => id === row.methodId);
    const amount = amountOf(row);
    if (!method || amount <= 0) return { problem: message('billing.payment.enterAmount') };
    const reference = optional(row.reference);
    if (method.requiresReference && !reference) {
      return { problem: null, rowKey: row.key, method: method.name };
    }
    const tendered = method.kind === 'Cash' ? parseDecimal(row.tendered) : null;
    if (tendered !== null && !(tendered >= amount)) return { problem: message('billing.payment.cashTooLow') };
    payments.push({ paymentMethodId: method.id, amount, reference, tendered });
  }

  const remaining = remainingOf(payable, rows);
  if (remaining === 0) return { payments };
  const key = remaining > 0 ? 'billing.payment.stillToPayDot' : 'billing.payment.overBillDot';
  return { problem: message(key, { amount: formatInr(Math.abs(remaining)) }) };
}

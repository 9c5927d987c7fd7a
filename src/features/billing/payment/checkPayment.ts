import type { PaymentMethod } from '@/features/setup/paymentMethods/paymentMethod';
import { formatInr } from '@/format/money';
import { optional, parseDecimal } from '@/format/typed';
import { message, type MessageDescriptor } from '@/i18n/message';

import { amountOf, remainingOf, type PaymentPart } from './paymentParts';
import type { SalePayment } from '../bill/saleRequest';

/** What a payment can be saved with, or what is missing. */
type PaymentCheck =
  | { payments: SalePayment[] }
  | { problem: MessageDescriptor }
  /** The row whose reference is missing. */
  | { problem: null; rowKey: string; method: string };

/** Turns the typed parts into payments; the first thing that is wrong with them comes first. */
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

/*
 * Turns the payments sent for one bill into what the bill stores. checkPayment looks at each
 * payment alone, against its method; checkPayments then checks the sums by kind and in total.
 * Credit leaves the list of payments and becomes an amount of its own, while payments with points
 * stay in the list and are also counted as points.
 */
import type { SalePayment } from '@/features/billing/bill/saleRequest';
import type { Rupees, Paise } from '@/format/money';
import { optional } from '@/format/typed';

import { checkCredit, type CreditTerms } from './creditSale';
import { spentPoints } from './loyaltyPoints';
import type { InvoicePayment } from './salesInvoice';
import { isAmount, paiseText, sumInPaise, toPaise, toRupees } from '../money/amounts';
import { fieldMessage, refuse } from '../server/refuse';
import type { PaymentMethod } from '../setup/paymentMethod';

interface PaymentTerms extends CreditTerms {
  payable: Paise;
  methods: PaymentMethod[];
}

interface Settlement {
  payments: InvoicePayment[];
  creditAmount: Rupees;
  pointsSpent: number;
}

/** For one bill. */
const MOST_PAYMENTS = 10;

/** Checks how a bill is paid: each payment, and then their sum. */
export function checkPayments(given: SalePayment[], terms: PaymentTerms): Settlement {
  if (!Array.isArray(given)) refuse('sales.payment_invalid');
  if (given.length > MOST_PAYMENTS) {
    refuse('validation_failed', { errors: { payments: [fieldMessage('atMost10Payments')] } });
  }
  // This comes before the sums, so they add up only valid, positive amounts.
  const payments = given.map((payment) => checkPayment(payment, terms));
  const sumOf = (...kinds: PaymentMethod['kind'][]) =>
    sumInPaise(payments.map(({ kind, amount }) => (kinds.includes(kind) ? amount : 0)));

  const credit = sumOf('Credit');
  if (credit > 0) checkCredit(credit, terms);
  const pointsSpent = spentPoints(sumOf('Points'), terms.customer, terms.settings);

  const paid = sumInPaise(payments.map(({ amount }) => amount));
  // Compared in whole paise and exactly: 100.50 and 49.50 make 15000, which settles a bill of 150
  // rupees, and one paisa more or less is refused. Credit and points count as paid here.
  if (paid !== terms.payable) {
    refuse('sales.payments_mismatch', { values: { paid: paiseText(paid), bill: paiseText(terms.payable) } });
  }
  return {
    payments: payments.filter(({ kind }) => kind !== 'Credit'),
    creditAmount: toRupees(credit),
    pointsSpent,
  };
}

function checkPayment(payment: SalePayment, { methods }: PaymentTerms): InvoicePayment {
  const { paymentMethodId, amount, tendered } = payment;
  const method = methods.find(({ id }) => id === paymentMethodId) ?? refuse('payment_method.not_found');
  const { kind, name: methodName } = method;
  // A reference sent for a method that doesn't need one is dropped.
  const reference = method.requiresReference ? optional(payment.reference) : null;
  if (!isAmount(amount) || amount <= 0) refuse('sales.payment_invalid');
  if (!method.isActive) refuse('sales.payment_method_inactive', { values: { methodName } });
  if (method.requiresReference && !reference) {
    refuse('sales.payment_reference_required', { values: { method: methodName } });
  }
  // Change is worked out only for cash with a numeric tendered sum; otherwise it is null. For
  // 430.50 paid with 500, it is 69.50.
  const isChangeDue = kind === 'Cash' && typeof tendered === 'number';
  if (isChangeDue && !(isAmount(tendered) && tendered >= amount)) refuse('sales.tendered_invalid');
  const change = isChangeDue ? toRupees(toPaise(tendered) - toPaise(amount)) : null;
  return { kind, methodName, amount, reference, change };
}

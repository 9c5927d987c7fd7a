/*
 * Settles a bill: turns the tenders at the till into the payments that the bill records, the part
 * put on account and the points spent. Each tender is checked alone first, then the credit and
 * points limits are applied to the sums, and last the total must match the bill to the paisa.
 * Tenders come in rupees, while sums and comparisons are in paise.
 */
import { formatInr } from '@/format/money';

import type { InvoicePayment } from './invoice';
import { creditLimitOf, type Customer } from '../customers/customer';
import { isAmount, sumInPaise, toPaise, toRupees } from '../money/amounts';
import { fieldMessage, refuse } from '../server/refuse';
import type { PaymentMethod } from '../setup/paymentMethods';
import type { Settings } from '../setup/settings';

export interface SalePayment {
  paymentMethodId: string;
  amount: number;
  reference: string | null;
  tendered: number | null;
}

interface PaymentTerms {
  settings: Settings;
  /** In paise. */
  payable: number;
  methods: PaymentMethod[];
  customer: (Customer & { balance: number }) | undefined;
  /**
   * Lifts the credit limit only; credit sales must still be enabled and a customer is still
   * needed.
   */
  mayExceedCredit: boolean;
}

interface Settlement {
  payments: InvoicePayment[];
  /** In rupees. */
  creditAmount: number;
  pointsSpent: number;
}

const MAX_PAYMENTS = 10;

/** Checks the tenders of a bill, one after the other and then their sum. */
export function settle(tenders: SalePayment[], terms: PaymentTerms): Settlement {
  if (!Array.isArray(tenders)) refuse('sales.payment_invalid');
  if (tenders.length > MAX_PAYMENTS) {
    refuse('validation_failed', { errors: { payments: [fieldMessage('atMost10Payments')] } });
  }
  const payments = tenders.map((tender) => checkTender(tender, terms));
  const sumOf = (...kinds: PaymentMethod['kind'][]) =>
    sumInPaise(payments.map(({ kind, amount }) => (kinds.includes(kind) ? amount : 0)));

  const credit = sumOf('Credit');
  if (credit > 0) checkCredit(credit, terms);
  const { loyaltyEnabled, loyaltyPointValue } = terms.settings;
  // Rounded up, so a part of a point costs a whole one: at ₹2 a point, ₹5 takes 3 points.
  const pointsSpent = Math.ceil(sumOf('Points') / toPaise(loyaltyPointValue));
  const points = loyaltyEnabled ? (terms.customer?.loyaltyPoints ?? 0) : 0;
  if (pointsSpent > points) refuse('sales.payment_invalid');

  // Credit counts here although it is left out of the payments below. For a bill of ₹500, ₹300 in
  // cash and ₹200 on credit add up; the cash becomes a payment and the 200 the credit amount.
  const paid = sumInPaise(payments.map(({ amount }) => amount));
  if (paid !== terms.payable) {
    refuse('sales.payments_mismatch', { values: { paid: rupees(paid), bill: rupees(terms.payable) } });
  }
  return {
    payments: payments.filter(({ kind }) => kind !== 'Credit'),
    creditAmount: toRupees(credit),
    pointsSpent,
  };
}

function checkTender({ paymentMethodId, ...tender }: SalePayment, { methods }: PaymentTerms): InvoicePayment {
  const { amount, tendered } = tender;
  const method = methods.find(({ id }) => id === paymentMethodId) ?? refuse('payment_method.not_found');
  const { kind, name: methodName } = method;
  // A blank reference becomes null, so spaces don't satisfy a method that requires one.
  const reference = tender.reference?.trim() || null;
  if (!isAmount(amount) || amount <= 0) refuse('sales.payment_invalid');
  if (!method.isActive) refuse('sales.payment_method_inactive', { values: { methodName } });
  if (method.requiresReference && !reference) {
    refuse('sales.payment_reference_required', { values: { method: methodName } });
  }
  // Change exists for cash with a tendered sum: ₹500 handed over for ₹430 gives 70. Otherwise it
  // is null, which differs from a change of 0.
  const isChangeDue = kind === 'Cash' && typeof tendered === 'number';
  if (isChangeDue && tendered < amount) refuse('sales.tendered_invalid');
  const change = isChangeDue ? toRupees(toPaise(tendered) - toPaise(amount)) : null;
  return { kind, methodName, amount, reference, change };
}

function checkCredit(credit: number, { customer, settings, mayExceedCredit }: PaymentTerms): void {
  if (!settings.creditSalesEnabled) refuse('sales.credit_disabled');
  if (!customer) return refuse('sales.credit_needs_customer');
  const limit = toPaise(creditLimitOf(customer, settings));
  const owing = toPaise(customer.balance);
  // With a limit of ₹5,000 and ₹4,200 owing, ₹800 is available. A negative balance adds to the
  // limit, and a customer already over it gets 0.
  const available = Math.max(0, limit - owing);
  if (credit > available && !mayExceedCredit) {
    const { name } = customer;
    const values = {
      name,
      available: rupees(available),
      limit: rupees(limit),
      owing: rupees(Math.max(0, owing)),
    };
    refuse('sales.credit_limit_exceeded', { values });
  }
}

export function rupees(paise: number): string {
  return formatInr(toRupees(paise), { symbol: false });
}

/*
 * Turns the tenders of a bill into its settlement or refuses them. Each tender is checked by
 * itself first, then sums by kind feed the credit and points checks, and last the total must equal
 * the bill. Amounts come in and go out in rupees but are added and compared in paise.
 */
import { checkCredit, type CreditTerms } from './creditSale';
import type { InvoicePayment } from './invoice';
import { spentPoints } from './loyaltyPoints';
import { isAmount, paiseText, sumInPaise, toPaise, toRupees } from '../money/amounts';
import { fieldMessage, refuse } from '../server/refuse';
import type { PaymentMethod } from '../setup/paymentMethod';

export interface SalePayment {
  paymentMethodId: string;
  amount: number;
  reference: string | null;
  tendered: number | null;
}

interface PaymentTerms extends CreditTerms {
  /** In paise. */
  payable: number;
  methods: PaymentMethod[];
}

interface Settlement {
  payments: InvoicePayment[];
  /** In rupees. */
  creditAmount: number;
  pointsSpent: number;
}

const MAX_PAYMENTS = 10;

/** Checks the tenders of a bill, one after the other and then their sum. */
export function settleSale(tenders: SalePayment[], terms: PaymentTerms): Settlement {
  // The tenders may come straight from a request, so their type proves nothing at run time.
  if (!Array.isArray(tenders)) refuse('sales.payment_invalid');
  if (tenders.length > MAX_PAYMENTS) {
    refuse('validation_failed', { errors: { payments: [fieldMessage('atMost10Payments')] } });
  }
  const payments = tenders.map((tender) => checkTender(tender, terms));
  const sumOf = (...kinds: PaymentMethod['kind'][]) =>
    sumInPaise(payments.map(({ kind, amount }) => (kinds.includes(kind) ? amount : 0)));

  const credit = sumOf('Credit');
  if (credit > 0) checkCredit(credit, terms);
  const pointsSpent = spentPoints(sumOf('Points'), terms.customer, terms.settings);

  const paid = sumInPaise(payments.map(({ amount }) => amount));
  // The match is exact: for a bill of 50000 paise, 300 in cash and 200 on credit pass, and
  // `creditAmount` becomes 200. Change doesn't count, as `amount` excludes it.
  if (paid !== terms.payable) {
    refuse('sales.payments_mismatch', { values: { paid: paiseText(paid), bill: paiseText(terms.payable) } });
  }
  // Credit leaves the payments and is reported as `creditAmount`; points stay among them and are
  // counted in `pointsSpent` too.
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
  const reference = tender.reference?.trim() || null;
  // Without this, -100 and 600 would together settle a bill of 500.
  if (!isAmount(amount) || amount <= 0) refuse('sales.payment_invalid');
  if (!method.isActive) refuse('sales.payment_method_inactive', { values: { methodName } });
  if (method.requiresReference && !reference) {
    refuse('sales.payment_reference_required', { values: { method: methodName } });
  }
  const isChangeDue = kind === 'Cash' && typeof tendered === 'number';
  if (isChangeDue && tendered < amount) refuse('sales.tendered_invalid');
  // 500 tendered for 430 gives 50000 - 43000 = 7000 paise, so 70 in change. Null means that no
  // cash was counted, unlike 0 for the exact sum.
  const change = isChangeDue ? toRupees(toPaise(tendered) - toPaise(amount)) : null;
  return { kind, methodName, amount, reference, change };
}

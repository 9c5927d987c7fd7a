/*
 * Turns the refunds sent for a return into those that the return stores and the sum for the
 * customer's account. Each refund is checked against its payment method first, then their total
 * against what the return is worth. The credit ones are split off last, so they count towards that
 * total.
 */
import type { ReturnRefund } from '@/features/sales/returns/returnRequest';
import { optional } from '@/format/typed';

import type { Invoice } from './invoice';
import type { SalesReturn } from './salesReturn';
import { isAmount, paiseText, sumInPaise, toRupees } from '../money/amounts';
import { ownRecord } from '../records/ownRecords';
import { fieldMessage, refuse } from '../server/refuse';
import type { Service } from '../server/service';
import type { User } from '../staff/user';

const MAX_REFUNDS = 10;

/** Checks how the money goes back; `credited` is what goes to the customer's account, in rupees. */
export function checkRefunds(
  { state }: Service,
  user: User,
  { customerId }: Invoice,
  given: ReturnRefund[],
  refund: number,
): Pick<SalesReturn, 'refunds'> & { credited: number } {
  if (!Array.isArray(given)) refuse('sales_return.refund_invalid');
  if (given.length > MAX_REFUNDS) {
    refuse('validation_failed', { errors: { refunds: [fieldMessage('atMost10Refunds')] } });
  }
  const refunds = given.map(({ paymentMethodId, amount, ...payment }) => {
    // The method is looked up with the user, not in a list that the caller passes.
    const method =
      ownRecord(state.paymentMethods, user, paymentMethodId) ?? refuse('payment_method.not_found');
    const { kind, name: methodName, isActive, requiresReference } = method;
    const reference = optional(payment.reference);
    // Points can't be chosen as a way to refund.
    if (!isAmount(amount) || amount <= 0 || kind === 'Points') refuse('sales_return.refund_invalid');
    if (!isActive) refuse('sales_return.payment_method_inactive', { values: { methodName } });
    // Credit needs an account to go to, and a bill without a customer has none.
    if (kind === 'Credit' && !customerId) refuse('sales_return.credit_needs_customer');
    if (requiresReference && !reference) {
      refuse('sales_return.refund_reference_required', { values: { methodName } });
    }
    return { kind, methodName, amount, reference };
  });
  const sum = sumInPaise(refunds.map(({ amount }) => amount));
  // The refund parameter is in paise, unlike the credited result: 300 in cash and 200 on credit
  // must meet 50000, and credited is then 200.
  if (sum !== refund) {
    refuse('sales_return.refund_mismatch', { values: { sum: paiseText(sum), refund: paiseText(refund) } });
  }
  const toAccount = refunds.filter(({ kind }) => kind === 'Credit');
  return {
    refunds: refunds.filter(({ kind }) => kind !== 'Credit'),
    credited: toRupees(sumInPaise(toAccount.map(({ amount }) => amount))),
  };
}

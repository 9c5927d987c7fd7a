import { isIsoDate, todayIst } from '@/format/dates';
import { formatInr, sumOfRupees } from '@/format/money';
import { optional } from '@/format/typed';

import { isAmount } from './amounts';
import type { LedgerEntry } from './ledger';
import { ownRecord } from '../records/ownRecords';
import type { State } from '../records/state';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';
import { checkYearIsOpen } from '../setup/financialYear';
import type { PaymentMethod } from '../setup/paymentMethod';
import type { User } from '../staff/user';

export interface AccountPayment {
  /** YYYY-MM-DD */
  date: string;
  amount: number;
  paymentMethodId: string;
  reference: string | null;
  /** Whether more than what is owed may be paid. */
  allowAdvance: boolean;
}

/** Who pays or is paid, and what is owed. */
interface Account {
  name: string;
  balance: number;
}

/** Which refusals are meant: of money from a customer, or of money for a supplier. */
type Kind = 'collection' | 'supplier_payment';

/** Money itself: neither more credit nor points. */
export const isMoney = ({ kind }: PaymentMethod) => kind !== 'Credit' && kind !== 'Points';

/** Refuses money on account that can't be right; gives the payment's method and its reference. */
export function checkAccountPayment(
  kind: Kind,
  { state, now }: Service,
  user: User,
  { date, amount, paymentMethodId, allowAdvance, ...payment }: AccountPayment,
  { name, balance }: Account,
): { method: PaymentMethod; reference: string | null } {
  if (!isAmount(amount) || amount <= 0) refuse(`${kind}.amount_invalid`, { field: 'amount' });
  if (!isIsoDate(date) || date > todayIst(now())) refuse(`${kind}.date_future`);
  checkYearIsOpen(state, user.organizationId, date);
  const method = ownRecord(state.paymentMethods, user, paymentMethodId) ?? refuse('payment_method.not_found');
  const { name: methodName } = method;
  if (!isMoney(method)) refuse(`${kind}.method_invalid`, { values: { methodName } });
  if (!method.isActive) refuse('collection.method_inactive', { values: { methodName } });
  const reference = optional(payment.reference);
  if (method.requiresReference && !reference) refuse(`${kind}.reference_required`, { field: 'reference' });

  const owed = Math.max(0, balance);
  if (amount > owed && !allowAdvance) {
    const [requestAmount, max] = [amount, owed].map((sum) => formatInr(sum, { symbol: false }));
    refuse(`${kind}.exceeds_balance`, {
      values: { requestAmount, max, customerName: name, supplierName: name },
    });
  }
  return { method, reference };
}

/** The account owes less by the payment, from the payment's own day on. */
export function bookPayment(
  { state, now }: Service,
  type: 'Collection' | 'Payment',
  { id: partyId, organizationId }: { id: string; organizationId: string },
  date: string,
  payment: Pick<LedgerEntry, 'id' | 'amount' | 'paymentMethodId'> & { branchId: string; number: string },
): void {
  const { id, number, amount, branchId, paymentMethodId } = payment;
  const isReceived = type === 'Collection';
  const ledger = isReceived ? state.customerLedger : state.supplierLedger;
  ledger.put({
    id,
    organizationId,
    partyId,
    type,
    date,
    dueDate: null,
    amount: -amount,
    reference: number,
    sourceId: id,
    branchId,
    paymentMethodId,
  });
  const isCash = state.paymentMethods.get(paymentMethodId ?? '')?.kind === 'Cash';
  if (isCash && date < todayIst(now())) noteForgotten(state, branchId, date, isReceived ? amount : -amount);
}

/** Cash that is written down only on a later day had come or gone when the drawer was counted that evening. */
function noteForgotten({ cashCounts }: State, branchId: string, date: string, moved: number): void {
  const counts = cashCounts.where({ branchId, date });
  const last = counts.sort((a, b) => a.countedAt.localeCompare(b.countedAt)).at(-1);
  if (!last) return;
  cashCounts.put({
    ...last,
    movedBefore: sumOfRupees([last.movedBefore, moved]),
    outBefore: sumOfRupees([last.outBefore, Math.max(0, -moved)]),
  });
}

import { paymentProblems, type AccountPayment } from '@/features/ledger/accountPayment';
import { isMoney } from '@/features/setup/paymentMethods/paymentMethod';
import { startYearOf } from '@/features/setup/years/financialYear';
import { todayIst } from '@/format/dates';
import { formatInr } from '@/format/money';
import { optional } from '@/format/typed';

import { undoing, type LedgerEntry } from './ledgerEntry';
import { isAmount } from '../money/amounts';
import { countLateCash } from '../money/cashBook';
import { ownRecord, type Records } from '../records/records';
import type { State } from '../records/state';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';
import { checkYearIsOpen, yearOf } from '../setup/financialYear';
import type { PaymentMethod } from '../setup/paymentMethod';
import type { User } from '../staff/user';

/** Who pays or is paid, and what is owed. */
interface Account {
  name: string;
  balance: number;
}

/** Which refusals are meant: of money from a customer, or of money for a supplier. */
type Kind = 'collection' | 'supplier_payment';

/** Refuses money on account that can't be right; gives the payment's method and its reference. */
export function checkAccountPayment(
  kind: Kind,
  { state, now }: Service,
  user: User,
  payment: AccountPayment,
  { name, balance }: Account,
): { method: PaymentMethod; reference: string | null } {
  const { amount, date } = payment;
  const method = ownRecord(state.paymentMethods, user, payment.paymentMethodId);
  const owed = Math.max(0, balance);
  const terms = { balance: owed, methods: method ? [method] : [], today: todayIst(now()) };
  const problems = paymentProblems(payment, terms);
  if (problems.amount || !isAmount(amount)) refuse(`${kind}.amount_invalid`, { field: 'amount' });
  if (problems.date) refuse(`${kind}.date_future`);
  checkYearIsOpen(state, user.organizationId, date);
  if (!method) return refuse('payment_method.not_found');
  const { name: methodName } = method;
  if (!isMoney(method)) refuse(`${kind}.method_invalid`, { values: { methodName } });
  if (!method.isActive) refuse('collection.method_inactive', { values: { methodName } });
  if (problems.reference) refuse(`${kind}.reference_required`, { field: 'reference' });
  if (problems.isAdvance) {
    const [requestAmount, max] = [amount, owed].map((sum) => formatInr(sum, { symbol: false }));
    refuse(`${kind}.exceeds_balance`, {
      values: { requestAmount, max, customerName: name, supplierName: name },
    });
  }
  return { method, reference: optional(payment.reference) };
}

/** A customer pays, or a supplier is paid. */
type PaymentEntry = 'Collection' | 'Payment';

/** The account owes less by the payment, from the payment's own day on. */
export function bookPayment(
  service: Service,
  type: PaymentEntry,
  { id: partyId, organizationId }: { id: string; organizationId: string },
  date: string,
  payment: Pick<LedgerEntry, 'id' | 'amount' | 'branchId' | 'paymentMethodId'> & { number: string },
): void {
  const { id, number, amount, branchId, paymentMethodId } = payment;
  enter(service, type, {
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
    writtenOn: todayIst(service.now()),
  });
}

/** The amount is owed again. The books of earlier days stay, unless the payment was written into them only today. */
export function takePaymentBack(service: Service, type: PaymentEntry, { id }: { id: string }): void {
  const { state, now } = service;
  const entry = ledgerOf(state, type).get(id);
  if (!entry) return;
  const today = todayIst(now());
  const { isClosed } = yearOf(state, entry.organizationId, startYearOf(entry.date));
  const date = entry.writtenOn === today && !isClosed ? entry.date : today;
  enter(service, type, undoing(entry, `${type}Cancelled`, date));
}

function enter({ state, now }: Service, type: PaymentEntry, entry: LedgerEntry): void {
  ledgerOf(state, type).put(entry);
  const isCash = state.paymentMethods.get(entry.paymentMethodId ?? '')?.kind === 'Cash';
  if (!isCash || entry.date === todayIst(now())) return;
  countLateCash(state, entry, type === 'Collection' ? -entry.amount : entry.amount);
}

function ledgerOf({ customerLedger, supplierLedger }: State, type: PaymentEntry): Records<LedgerEntry> {
  return type === 'Collection' ? customerLedger : supplierLedger;
}

/*
 * Accepts payments by customers and to suppliers, and cancels them. Both kinds take the same path;
 * KINDS picks the refusal codes, the document type for the number, and the ledger. A payment is
 * checked before it gets a number and is entered, and cancelling adds a counter-entry instead of
 * removing the first one. Both entries go through enter, which also passes on cash that moved on
 * another day than today. The payment itself is only returned, not stored here.
 */
import { randomUUID } from 'node:crypto';

import { mayCancel, paymentFaults, type AccountPayment } from '@/features/ledger/accountPayment';
import { isMoney } from '@/features/setup/paymentMethods/paymentMethod';
import { startYearOf } from '@/features/setup/years/financialYear';
import { todayIst } from '@/format/dates';
import { formatInr } from '@/format/money';
import { optional } from '@/format/typed';

import { accountOf, balanceOf } from './dues';
import { undoing, type LedgerEntry } from './ledgerEntry';
import { isAmount } from '../money/amounts';
import { countLateCash } from '../money/cashBook';
import { ownRecord } from '../records/records';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';
import { checkYearIsOpen, yearOf } from '../setup/financialYear';
import { nextDocumentNumber } from '../setup/numbering';
import type { PaymentMethod } from '../setup/paymentMethod';
import type { User } from '../staff/user';

/** A customer pays, or a supplier is paid: how it is refused, numbered and booked. */
const KINDS = {
  Collection: { refusal: 'collection', document: 'RC', ledger: 'customerLedger' },
  Payment: { refusal: 'supplier_payment', document: 'SP', ledger: 'supplierLedger' },
} as const;

type Kind = keyof typeof KINDS;

/** Who pays or is paid. */
interface Party {
  id: string;
  organizationId: string;
  name: string;
}

/**
 * Records a payment on an account. It counts from the day on which it was paid; its number is of the day on
 * which it is written down.
 */
export function acceptPayment(
  service: Service,
  kind: Kind,
  user: User,
  branch: Branch,
  party: Party,
  payment: AccountPayment,
) {
  const { state, now } = service;
  // Comes first, so that a refused payment draws no number and leaves no entry.
  const { method, reference } = checkPayment(service, kind, user, party, payment);
  const [id, today] = [randomUUID(), todayIst(now())];
  const number = nextDocumentNumber(state, KINDS[kind].document, branch, today);
  const accepted = { id, branchId: branch.id, paymentMethodId: method.id };
  const { amount, date } = payment;
  // The amount is negative in either ledger, as less is owed afterwards. The entry shares its id
  // with the payment, and cancelPayment finds it by that.
  enter(service, kind, {
    ...accepted,
    organizationId: party.organizationId,
    partyId: party.id,
    type: kind,
    date,
    dueDate: null,
    amount: -amount,
    reference: number,
    sourceId: id,
    writtenOn: today,
  });
  return {
    ...accepted,
    number,
    status: 'Posted' as const,
    amount,
    methodName: method.name,
    reference,
    cancelReason: null,
  };
}

/** Refuses money on account that can't be right; gives the payment's method and its reference. */
function checkPayment(
  { state, now }: Service,
  kind: Kind,
  user: User,
  { id, name }: Party,
  payment: AccountPayment,
): { method: PaymentMethod; reference: string | null } {
  const { refusal, ledger } = KINDS[kind];
  const { amount, date } = payment;
  const method = ownRecord(state.paymentMethods, user, payment.paymentMethodId);
  // An account that is paid in advance has a negative balance and counts as owing nothing.
  const owed = Math.max(0, balanceOf(accountOf(state[ledger], id)));
  // An unknown method goes in as an empty list, so that a wrong amount or date is refused before
  // the missing method is.
  const terms = { balance: owed, methods: method ? [method] : [], today: todayIst(now()) };
  const faults = paymentFaults(payment, terms);
  if (faults.amount || !isAmount(amount)) refuse(`${refusal}.amount_invalid`, { field: 'amount' });
  if (faults.date) refuse(`${refusal}.date_future`);
  // The payment's own day counts here, not today, since the entry will carry that date.
  checkYearIsOpen(state, user.organizationId, date);
  if (!method) return refuse('payment_method.not_found');
  const { name: methodName } = method;
  if (!isMoney(method)) refuse(`${refusal}.method_invalid`, { values: { methodName } });
  if (!method.isActive) refuse('collection.method_inactive', { values: { methodName } });
  if (faults.reference) refuse(`${refusal}.reference_required`, { field: 'reference' });
  if (faults.isAdvance) {
    // One call serves both kinds, so the party's name goes in under both keys.
    const [requestAmount, max] = [amount, owed].map((sum) => formatInr(sum, { symbol: false }));
    refuse(`${refusal}.exceeds_balance`, {
      values: { requestAmount, max, customerName: name, supplierName: name },
    });
  }
  return { method, reference: optional(payment.reference) };
}

interface Cancellable {
  id: string;
  status: 'Posted' | 'Cancelled';
  cancelReason: string | null;
}

/**
 * Takes a payment back, which stays on record: the amount is owed again. Earlier days of the books stay as
 * they are, unless the payment was written into them only today.
 */
export function cancelPayment<Payment extends Cancellable>(
  service: Service,
  kind: Kind,
  payment: Payment,
  reason: string,
): Payment {
  const { state, now } = service;
  const { refusal, ledger } = KINDS[kind];
  if (!mayCancel(payment)) refuse(`${refusal}.already_cancelled`);
  // Without an entry there is nothing to undo, and the payment is still marked as cancelled.
  const entry = state[ledger].get(payment.id);
  if (entry) {
    const today = todayIst(now());
    const { isClosed } = yearOf(state, entry.organizationId, startYearOf(entry.date));
    // A payment of 3 March written down on 10 March is undone as of 3 March if it is cancelled on
    // the 10th, but as of the 11th if cancelled a day later. In a closed year, or when writtenOn
    // is missing, today is taken.
    const date = entry.writtenOn === today && !isClosed ? entry.date : today;
    enter(service, kind, undoing(entry, `${kind}Cancelled`, date));
  }
  return { ...payment, status: 'Cancelled', cancelReason: reason };
}

function enter({ state, now }: Service, kind: Kind, entry: LedgerEntry): void {
  state[KINDS[kind].ledger].put(entry);
  const isCash = state.paymentMethods.get(entry.paymentMethodId ?? '')?.kind === 'Cash';
  if (!isCash || entry.date === todayIst(now())) return;
  // Passes on what came into the drawer: a collection of 500 stands as -500 in the ledger and
  // gives 500, a supplier payment of 500 gives -500. Counter-entries have the opposite amount, so
  // their sign turns by itself.
  countLateCash(state, entry, kind === 'Collection' ? -entry.amount : entry.amount);
}

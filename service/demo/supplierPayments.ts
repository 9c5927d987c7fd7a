/*
 * Gives the demo's suppliers a payment history: old bills settled, some left open, advances, and
 * one cancelled cheque. Purchases in the supplier ledger become payments made in date order; then
 * come the payments dated today, worked out from the dues the ledger shows at that point. The
 * bounce comes last because it searches the payments already recorded. One random source runs
 * through all of it, so the order of payments affects which way of paying and which reference each
 * one gets.
 */
import { addDays, dayNumber } from '@/format/dates';
import { sumOfRupees, type Rupees } from '@/format/money';

import type { Demo } from './demo';
import { BRANCHES } from './organizations';
import { createRandom, type Random } from './random';
import { BANK_TRANSFER, CHEQUE } from './settings';
import { accountOf, duesOf, type Dues } from '../ledger/dues';
import { cancelSupplierPayment, paySupplier } from '../purchasing/supplierAccount';

interface PastPayment {
  supplierId: string;
  date: string;
  amount: Rupees;
}

/** How suppliers are paid, and the number that comes with it. */
const WAYS = [
  { paymentMethodId: BANK_TRANSFER, reference: (random: Random) => `UTR${random.between(1e8, 9e8)}` },
  { paymentMethodId: CHEQUE, reference: (random: Random) => String(random.between(100_000, 999_999)) },
];

/** Most suppliers are paid some days late. */
const DAYS_LATE = 7;
const ADVANCE = 12_000;

/** Who was paid today, and how much of what was owed. */
const PAID_TODAY: Record<string, (dues: Dues) => number> = {
  'Bhimthadi Cotton Works': ({ overdue }) => overdue,
  'Konkan Surgicals': ({ overdue, dueWithin7Days }) => sumOfRupees([overdue, dueWithin7Days]),
  'Girnavel Lifecare': ({ balance }) => balance,
};

/** Some suppliers are owed and some are not; who gives no credit has been paid ahead. One cheque has bounced. */
export function demoSupplierPayments(demo: Demo): void {
  const { state, today } = demo;
  const random = createRandom('supplier payments');
  const purchases = state.supplierLedger.filter(({ type }) => type === 'Purchase');
  // A bill due on 2026-03-01 is paid on 2026-03-08; without a due date the seven days run from the
  // purchase itself.
  const payments: PastPayment[] = purchases.map(({ partyId: supplierId, date, dueDate, amount }) => ({
    supplierId,
    date: addDays(dueDate ?? date, DAYS_LATE),
    amount,
  }));
  for (const { id: supplierId } of state.suppliers.where({ paymentTermsDays: 0 })) {
    // Six days back puts the advance before today, so the filter below keeps it.
    payments.push({ supplierId, date: addDays(today, -6), amount: ADVANCE });
  }
  // Bills whose payment day is today or later are left open here. Dates written year first sort
  // correctly as plain text.
  payments
    .filter(({ date }) => date < today)
    .sort((a, b) => a.date.localeCompare(b.date))
    .forEach((payment) => pay(demo, payment, random));

  for (const { id: supplierId, name } of state.suppliers.all()) {
    // A supplier not named in PAID_TODAY counts as 0, and a zero or negative amount makes no
    // payment.
    const amount = PAID_TODAY[name]?.(duesOf(accountOf(state.supplierLedger, supplierId), today)) ?? 0;
    if (amount > 0) pay(demo, { supplierId, date: today, amount }, random);
  }
  bounceCheque(demo);
}

function pay({ state, today, past }: Demo, payment: PastPayment, random: Random): void {
  const { supplierId, date: paidOn, amount } = payment;
  const [owner, supplier] = [state.users.get('owner'), state.suppliers.get(supplierId)];
  if (!owner || !supplier) return;
  const { paymentMethodId, reference } = random.pick(WAYS);
  // The clock is set by distance in days: with today 2026-03-31, a payment of 2026-03-25 lies 6
  // days back.
  const daysAgo = (dayNumber(today) ?? 0) - (dayNumber(paidOn) ?? 0);
  paySupplier(past(daysAgo, '09:15'), owner, BRANCHES[0], {
    supplierId: supplier.id,
    paidOn,
    amount,
    paymentMethodId,
    reference: reference(random),
    notes: null,
    allowAdvance: true,
  });
}

function bounceCheque({ state, past }: Demo): void {
  const [supplier] = state.suppliers.where({ name: 'Matoshree Distributors' });
  const cheques = state.supplierPayments.where({ supplierId: supplier?.id, paymentMethodId: CHEQUE });
  // Undefined when the supplier has no cheque payment, and then nothing is cancelled.
  const latest = cheques.at(-1);
  if (latest) cancelSupplierPayment(past(0, '09:30'), latest, 'Cheque bounced');
}

/*
 * Builds the credit accounts of customers: an opening balance, a ledger entry for each invoice
 * with a credit amount, and the payments that followed. Debts are entered first while the payments
 * are gathered in a list; these are then collected in the order of their dates, and at last one
 * cheque is cancelled. Customers, users and invoices must already be in the state.
 */
import { addDays, dayNumber } from '@/format/dates';
import type { Rupees } from '@/format/money';

import type { Demo } from './demo';
import { BRANCHES, PHARMACY } from './organizations';
import { createRandom, type Random } from './random';
import { ACCOUNT_CUSTOMER } from './sales';
import { CHEQUE } from './settings';
import { cancelCollection, collect } from '../customers/customerAccount';
import { openingBalance } from '../ledger/ledgerEntry';
import { creditEntry } from '../sales/creditSale';
import type { Branch } from '../setup/branch';

interface PastPayment {
  customerId: string;
  branch: Branch;
  date: string;
  amount: Rupees;
}

/** What the clinic owed when the pharmacy began to keep its accounts here. */
const OPENING_BALANCE = 6400;
/**
 * The opening entry is dated this many days before today.
 */
const OPENED_DAYS_AGO = 101;

/** How customers pay what they owe, and the number that comes with it. */
const WAYS = [
  { paymentMethodId: `${PHARMACY}-cash`, reference: () => null },
  { paymentMethodId: `${PHARMACY}-upi`, reference: (random: Random) => `UPI${random.between(1e8, 9e8)}` },
  { paymentMethodId: CHEQUE, reference: (random: Random) => String(random.between(100_000, 999_999)) },
];

/** Most old debts are paid; what is left is on its way, due this week or late. One business has paid ahead. */
export function demoCustomerAccounts(demo: Demo): void {
  const { state, today } = demo;
  const random = createRandom('customer accounts');
  const clinic = { id: ACCOUNT_CUSTOMER, organizationId: PHARMACY };
  state.customerLedger.put(openingBalance(clinic, addDays(today, -OPENED_DAYS_AGO), OPENING_BALANCE));
  // The advance does not belong to an invoice, so it is put on the list by hand. The id is that of
  // the first business among the demo customers.
  const payments: PastPayment[] = [
    { customerId: 'b-1', branch: BRANCHES[0], date: addDays(today, -2), amount: 25_000 },
  ];
  for (const invoice of state.invoices.filter(({ creditAmount }) => creditAmount > 0)) {
    // put returns the stored entry, so the payment below takes its customer, date and amount from
    // the ledger and covers the debt of that invoice in full.
    const { partyId: customerId, date, amount } = state.customerLedger.put(creditEntry(PHARMACY, invoice));
    const branch = BRANCHES.find(({ id }) => id === invoice.branchId) ?? BRANCHES[0];
    const paidOn = addDays(date, random.between(5, 35));
    // The account customer pays whatever the chance says; of the others, some leave the debt open.
    const pays = customerId === ACCOUNT_CUSTOMER || random.chance(80);
    // A payment that would fall after today is dropped and the debt stays open. An invoice of 10
    // days ago with a delay of 20 days is such a case.
    if (pays && paidOn <= today) payments.push({ customerId, branch, date: paidOn, amount });
  }
  // Collecting by date matters for the bounced cheque too, which is picked as the last one stored.
  // The dates are text with the year first, so comparing them as text puts them in order of time.
  payments.sort((a, b) => a.date.localeCompare(b.date)).forEach((payment) => pay(demo, payment, random));
  bounceCheque(demo);
}

/**
 * Collects one payment as the cashier, on the day it was received. Does nothing if the cashier or
 * the customer is not in the state.
 */
function pay({ state, today, past }: Demo, payment: PastPayment, random: Random): void {
  const { customerId, branch, date: receivedOn, amount } = payment;
  const [cashier, customer] = [state.users.get('cashier'), state.customers.get(customerId)];
  if (!cashier || !customer) return;
  const { paymentMethodId, reference } = random.pick(WAYS);
  // Turns the date back into a distance from today, since past takes a number of days: 0 for a
  // payment of today.
  const daysAgo = (dayNumber(today) ?? 0) - (dayNumber(receivedOn) ?? 0);
  collect(past(daysAgo), cashier, branch, customer, {
    receivedOn,
    amount,
    paymentMethodId,
    reference: reference(random),
    notes: null,
    allowAdvance: true,
  });
}

/**
 * Cancels the last cheque of the account customer, so that its amount is owed again. The way of
 * paying is drawn at random, and if no cheque came up nothing is cancelled.
 */
function bounceCheque({ state, past }: Demo): void {
  const cheques = state.collections.where({ customerId: ACCOUNT_CUSTOMER, paymentMethodId: CHEQUE });
  const latest = cheques.at(-1);
  if (latest) cancelCollection(past(0, '09:30'), latest, 'Cheque bounced');
}

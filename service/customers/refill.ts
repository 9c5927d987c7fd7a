import { randomUUID } from 'node:crypto';

import {
  earliestFirst,
  type RefillDue as ShownRefill,
  type ReminderRequest,
} from '@/features/customers/refills/refill';
import { addDays, dayNumber, dayText } from '@/format/dates';
import { plainWords } from '@/format/names';

import { medianDays } from '../insights/medianDays';
import { ownRecord, ownRecords } from '../records/records';
import type { State } from '../records/state';
import { isKept, type Invoice } from '../sales/salesInvoice';
import type { Service } from '../server/service';
import type { User } from '../staff/user';
import { contentsOfProduct } from '../substitutes/composition';

type RefillDue = Omit<ShownRefill, 'customerName' | 'mobile'>;

interface RegularMedicine {
  productId: string;
  productName: string;
  dueOn: string;
}

/** Long enough for three purchases of what lasts three months; older bills say little about today. */
const LOOK_BACK_DAYS = 300;
const REGULAR_FROM = 3;
const REMIND_AHEAD_DAYS = 3;
const STOPPED_AFTER_DAYS = 14;
/** Who gets a part of a medicine fetches the rest within so many days. */
const FETCHED_WITHIN_DAYS = 3;
/** After so long the customer has found another way; a reminder would only be odd. */
const FORGOTTEN_AFTER_DAYS = 120;

/** A medicine of one customer, with the numbers of the days on which it was bought, the first one first. */
interface Purchase {
  productId: string;
  productName: string;
  days: number[];
}

/**
 * The customers whose regular medicines run out about now (`due`), and those who no longer buy theirs
 * (`stopped`).
 */
export function refillsOf(state: State, user: User, today: string): Record<'due' | 'stopped', ShownRefill[]> {
  const products = ownRecords(state.products, user);
  const medicines = new Map(products.map((product) => [product.id, contentsOfProduct(state, product)]));
  const substances = new Map(
    products.map(({ id, name, genericName, dosageForm }) => [
      id,
      `${genericName ?? withoutNumbers(name)} ${dosageForm}`,
    ]),
  );
  const medicineOf = (productId: string) => medicines.get(productId) ?? productId;
  const substanceOf = (productId: string) => substances.get(productId) ?? productId;
  /** What is still sold, under its present name. */
  const stillSold = new Map(products.flatMap(({ id, name, isActive }) => (isActive ? [[id, name]] : [])));
  const changed = changedMedicines(state, medicineOf);
  const purchases = ownRecords(state.customers, user).map(({ id: customerId }) => {
    const bought = joinMakers(state.invoices.digest({ customerId }, purchasesOn), medicineOf);
    const isTaken = (purchase: Purchase) =>
      lastDay(purchase) > (changed.get(`${customerId} ${medicineOf(purchase.productId)}`) ?? 0);
    const taken = latestStrengths(bought, substanceOf).filter(isTaken);
    return {
      customerId,
      bought: taken.flatMap((purchase) => {
        const productName = stillSold.get(purchase.productId);
        return productName ? [{ ...purchase, productName }] : [];
      }),
    };
  });
  const withCustomer = (refill: RefillDue): ShownRefill => {
    const { name = '', mobile = null } = ownRecord(state.customers, user, refill.customerId) ?? {};
    return { ...refill, customerName: name, mobile };
  };
  const { due, stopped } = findRefills(purchases, today);
  return { due: due.map(withCustomer), stopped: stopped.map(withCustomer) };
}

/** What one customer has bought of each product, and on which days. Does not depend on today. */
export function purchasesOn(invoices: Invoice[]): Purchase[] {
  const purchases = new Map<string, { productName: string; days: Set<number> }>();
  for (const { invoiceDate, status, lines } of invoices) {
    if (status === 'Cancelled') continue;
    for (const { productId, productName } of lines.filter(isKept)) {
      const purchase = purchases.get(productId) ?? { productName, days: new Set() };
      purchase.days.add(dayNumber(invoiceDate) ?? 0);
      purchases.set(productId, purchase);
    }
  }
  return [...purchases].map(([productId, { productName, days }]) => ({
    productId,
    productName,
    days: [...days].sort((a, b) => a - b),
  }));
}

/** The latest day on which a customer brought a medicine back because the doctor had changed it, by both. */
function changedMedicines(
  { invoices, salesReturns }: State,
  medicineOf: (productId: string) => string,
): Map<string, number> {
  const notes = salesReturns.where({ reason: 'PrescriptionChanged' });
  return new Map(
    notes.flatMap(({ invoiceId, returnDate, lines }) =>
      lines.map(({ productId }) => [
        `${invoices.get(invoiceId)?.customerId} ${medicineOf(productId)}`,
        dayNumber(returnDate) ?? 0,
      ]),
    ),
  );
}

const lastDay = ({ days }: Purchase) => days.at(-1) ?? 0;
const daysOf = (purchases: Purchase[]) =>
  [...new Set(purchases.flatMap(({ days }) => days))].sort((a, b) => a - b);

/** The same medicine from another maker is no other one: together they go by the name that was bought last. */
function joinMakers(purchases: Purchase[], medicineOf: (productId: string) => string): Purchase[] {
  const medicines = new Map<string, Purchase>();
  for (const purchase of purchases) {
    const medicine = medicineOf(purchase.productId);
    const known = medicines.get(medicine) ?? purchase;
    const latest = lastDay(purchase) > lastDay(known) ? purchase : known;
    medicines.set(medicine, { ...latest, days: daysOf([known, purchase]) });
  }
  return [...medicines.values()];
}

/** "AMLONG 2.5MG TAB" and "AMLONG 5 TAB" are one medicine of an old list, which names no substance. */
function withoutNumbers(name: string): string {
  return plainWords(name)
    .filter((word) => !/^\d/.test(word))
    .join(' ');
}

/**
 * Leaves out strengths that a customer no longer takes: whoever has moved from 2.5 mg to 5 mg needs only these; who
 * still buys both, for two people or for one, needs both.
 */
function latestStrengths(purchases: Purchase[], substanceOf: (productId: string) => string): Purchase[] {
  const isLeftFor = (left: Purchase, other: Purchase) => {
    if (substanceOf(left.productId) !== substanceOf(other.productId)) return false;
    const [last, before = 0] = left.days.toReversed();
    const boughtIn = (from = 0, to = Infinity) => other.days.filter((day) => day > from && day <= to).length;
    // Whoever buys both strengths in turn buys the other one no more often than between the last two times, and will be
    // back for this one.
    return boughtIn(last) > boughtIn(before, last);
  };
  return purchases
    .filter((purchase) => !purchases.some((other) => isLeftFor(purchase, other)))
    .map((purchase) => ({
      ...purchase,
      days: daysOf([purchase, ...purchases.filter((other) => isLeftFor(other, purchase))]),
    }));
}

/**
 * Finds the customers who need a refill of a medicine that they have bought at least three times, and those
 * who stopped buying one.
 */
export function findRefills(
  purchases: { customerId: string; bought: Purchase[] }[],
  today: string,
): Record<'due' | 'stopped', RefillDue[]> {
  const since = (dayNumber(today) ?? 0) - LOOK_BACK_DAYS;
  const customers = purchases.map(({ customerId, bought }) => ({
    customerId,
    regular: regularMedicines(bought, since),
  }));
  const due = (from: number, to: number) => {
    const [earliest, latest] = [addDays(today, from), addDays(today, to)];
    return customers.flatMap(({ customerId, regular }) => {
      const medicines = regular.filter(({ dueOn }) => dueOn >= earliest && dueOn <= latest);
      const [first] = medicines;
      const items = medicines.map(({ productId, productName }) => ({ productId, productName }));
      return first ? [{ customerId, dueOn: first.dueOn, items }] : [];
    });
  };
  return {
    due: due(-STOPPED_AFTER_DAYS, REMIND_AHEAD_DAYS).sort(earliestFirst),
    stopped: due(-FORGOTTEN_AFTER_DAYS, -STOPPED_AFTER_DAYS - 1).sort(earliestFirst),
  };
}

/** What a customer buys regularly, each medicine due about the usual gap after it was last bought. */
function regularMedicines(purchases: Purchase[], since: number): RegularMedicine[] {
  return purchases
    .map((purchase) => ({ ...purchase, days: purchase.days.filter((day) => day > since) }))
    .filter(({ days }) => days.length >= REGULAR_FROM)
    .map(({ productId, productName, days }) => ({
      productId,
      productName,
      dueOn: dayText((days.at(-1) ?? 0) + usualGap(days)),
    }))
    .sort(earliestFirst);
}

/**
 * Months away from home don't make every later refill late; nor does it come early to whoever fetches the rest of it
 * tomorrow.
 */
function usualGap(days: number[]): number {
  const gaps = days.slice(1).map((day, index) => day - (days[index] ?? day));
  const long = gaps.filter((gap) => gap > FETCHED_WITHIN_DAYS);
  return medianDays(long.length > 0 ? long : gaps);
}

/** A reminder of medicines that a branch sent to a customer. Reports count who came back for them. */
export interface Reminder extends ReminderRequest {
  id: string;
  branchId: string;
  customerId: string;
  sentAt: string;
}

/** Notes that a customer was reminded; `branchId` is the branch where the sender works at that moment. */
export function recordReminder(
  { state, now }: Service,
  branchId: string,
  customerId: string,
  { kind, productIds }: ReminderRequest,
): void {
  const sentAt = new Date(now()).toISOString();
  state.reminders.put({ id: randomUUID(), branchId, customerId, kind, productIds, sentAt });
}

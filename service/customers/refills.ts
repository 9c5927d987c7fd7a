import { addDays, dayNumber, dayText } from '@/format/days';

import type { Invoice } from '../sales/invoice';

/** A customer whose regular medicines run out about now, or who no longer buys them. */
export interface RefillDue {
  customerId: string;
  dueOn: string;
  items: { productId: string; productName: string }[];
}

interface RegularMedicine {
  productId: string;
  productName: string;
  dueOn: string;
}

const REGULAR_FROM = 3;
const REMIND_AHEAD_DAYS = 3;
const STOPPED_AFTER_DAYS = 14;
/** After so long the customer has found another way; a reminder would only be odd. */
const FORGOTTEN_AFTER_DAYS = 120;

/** Who needs a refill of a medicine bought at least three times, and who stopped buying one, from their bills. */
export function refillsFrom(invoices: Invoice[], today: string): Record<'due' | 'stopped', RefillDue[]> {
  const customers = byCustomer(invoices).map(([id, bills]) => ({ id, regular: regularMedicines(bills) }));
  const due = (from: number, to: number) => {
    const [earliest, latest] = [addDays(today, from), addDays(today, to)];
    return customers.flatMap(({ id: customerId, regular }) => {
      const medicines = regular.filter(({ dueOn }) => dueOn >= earliest && dueOn <= latest);
      const [first] = medicines;
      const items = medicines.map(({ productId, productName }) => ({ productId, productName }));
      return first ? [{ customerId, dueOn: first.dueOn, items }] : [];
    });
  };
  return {
    due: due(-STOPPED_AFTER_DAYS, REMIND_AHEAD_DAYS).sort(byDueDay),
    stopped: due(-FORGOTTEN_AFTER_DAYS, -STOPPED_AFTER_DAYS - 1).sort(byDueDay),
  };
}

function byCustomer(invoices: Invoice[]): [string, Invoice[]][] {
  const customers = new Map<string, Invoice[]>();
  for (const invoice of invoices) {
    const { customerId, status } = invoice;
    if (!customerId || status === 'Cancelled') continue;
    const bills = customers.get(customerId) ?? [];
    if (bills.push(invoice) === 1) customers.set(customerId, bills);
  }
  return [...customers];
}

/** Each is due about the usual gap after it was last bought. */
function regularMedicines(invoices: Invoice[]): RegularMedicine[] {
  const purchases = new Map<string, { productName: string; days: Set<number> }>();
  for (const { invoiceDate, lines } of invoices) {
    for (const { productId, productName } of lines) {
      const purchase = purchases.get(productId) ?? { productName, days: new Set() };
      purchase.days.add(dayNumber(invoiceDate) ?? 0);
      purchases.set(productId, purchase);
    }
  }
  return [...purchases]
    .filter(([, { days }]) => days.size >= REGULAR_FROM)
    .map(([productId, { productName, days }]) => {
      const bought = [...days].sort((a, b) => a - b);
      const [first = 0] = bought;
      const last = bought.at(-1) ?? first;
      const usualGap = Math.round((last - first) / (bought.length - 1));
      return { productId, productName, dueOn: dayText(last + usualGap) };
    })
    .sort(byDueDay);
}

function byDueDay(a: { dueOn: string }, b: { dueOn: string }): number {
  return a.dueOn.localeCompare(b.dueOn);
}

import type { CustomerMedicine } from '@/features/customers/account/customerAccount';
import { addDays } from '@/format/dates';

import type { State } from '../records/state';
import { isKept, type Invoice } from '../sales/salesInvoice';

const REMEMBERED_DAYS = 365;

/** The bills that tell what a customer buys, the latest first. */
export function rememberedBills({ invoices }: State, customerId: string, today: string): Invoice[] {
  const since = addDays(today, -REMEMBERED_DAYS);
  return invoices
    .where({ customerId })
    .filter(({ status, invoiceDate }) => status === 'Posted' && invoiceDate >= since)
    .sort((a, b) => b.createdAt.localeCompare(a.createdAt));
}

/** The latest first. */
export function medicinesOn(latestFirst: Invoice[]): CustomerMedicine[] {
  const medicines = new Map<string, CustomerMedicine>();
  for (const { invoiceDate: lastBought, lines } of latestFirst) {
    const products = new Map(
      lines.filter(isKept).map(({ productId, productName }) => [productId, productName]),
    );
    for (const [productId, productName] of products) {
      const known = medicines.get(productId) ?? { productId, productName, bills: 0, lastBought };
      medicines.set(productId, { ...known, bills: known.bills + 1 });
    }
  }
  return [...medicines.values()];
}

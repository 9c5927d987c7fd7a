import type { CustomerMedicine, CustomerMedicines } from '@/features/customers/account/customerAccount';
import { latestFirst } from '@/features/sales/dayList/dayInvoices';
import { addDays } from '@/format/dates';

import type { State } from '../records/state';
import { isKept, type Invoice } from '../sales/salesInvoice';

const REMEMBERED_DAYS = 365;

/** What a customer has bought in the last year, and the last bill that the user may look at and so repeat. */
export function boughtMedicines(
  state: State,
  customerId: string,
  today: string,
  maySeeBillsOf: (branchId: string) => boolean,
): CustomerMedicines {
  const since = addDays(today, -REMEMBERED_DAYS);
  const bills = state.invoices
    .where({ customerId })
    .filter(({ status, invoiceDate }) => status === 'Posted' && invoiceDate >= since)
    .sort(latestFirst);
  const last = bills.find(({ branchId, lines }) => maySeeBillsOf(branchId) && lines.some(isKept));
  return { lastInvoiceId: last?.id ?? null, medicines: medicinesOn(bills) };
}

/** What was bought last comes first, as the bills do. */
function medicinesOn(bills: Invoice[]): CustomerMedicine[] {
  const medicines = new Map<string, CustomerMedicine>();
  for (const { invoiceDate: lastBought, lines } of bills) {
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

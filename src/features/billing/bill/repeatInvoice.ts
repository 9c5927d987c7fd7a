import type { ApiClient } from '@/api/createApiClient';
import { fetchProduct } from '@/features/catalog/products/product';
import { fetchCustomer, type Customer } from '@/features/customers/customer';
import { fetchInvoice } from '@/features/sales/invoices/salesInvoice';

import type { BillLine } from './billLine';
import { repeatLines } from './repeatLines';

interface RepeatedSale {
  /** Of the past invoice. */
  number: string;
  customer: Customer | null;
  lines: BillLine[];
  /** What can no longer be sold, by name. */
  skipped: string[];
}

/** What a customer bought last time, with the products and the customer as they are now. */
export async function repeatInvoice(api: ApiClient, invoiceId: string): Promise<RepeatedSale> {
  const invoice = await fetchInvoice(api, invoiceId);
  const productIds = [...new Set(invoice.lines.map(({ productId }) => productId))];
  const [customer, ...products] = await Promise.all([
    invoice.customerId ? fetchCustomer(api, invoice.customerId) : null,
    ...productIds.map((id) => fetchProduct(api, id).catch(() => null)),
  ]);
  const known = new Map(products.flatMap((product) => (product ? [[product.id, product]] : [])));
  return { number: invoice.number, customer, ...repeatLines(invoice, known) };
}

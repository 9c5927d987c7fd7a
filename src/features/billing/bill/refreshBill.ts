import type { ApiClient } from '@/api/createApiClient';
import { saysTheSame } from '@/data/keepUnchanged';
import { outcomeOf } from '@/data/outcomeOf';
import { fetchProducts } from '@/features/catalog/products/product';
import { fetchCustomer } from '@/features/customers/customer';

import type { BillLine } from './bill';
import type { OpenBillsStore } from './openBills';

/** Brings the account of the customer on screen up to date; without an answer it stays as it was. */
export async function refreshCustomer(api: ApiClient, bills: OpenBillsStore): Promise<void> {
  const { key, customer } = bills.get().shown;
  const { result } = await outcomeOf(async () => customer && fetchCustomer(api, customer.id));
  if (result) bills.change(key, (bill) => (bill.customer?.id === result.id ? { customer: result } : {}));
}

/** Brings the products of the bill on screen up to date; a bill whose products are as they were isn't touched. */
export async function refreshProducts(api: ApiClient, bills: OpenBillsStore): Promise<void> {
  const { key, lines } = bills.get().shown;
  const ids = lines.map(({ product }) => product.id);
  const { result: products } = await outcomeOf(() => fetchProducts(api, ids));
  const now = ({ product }: BillLine) => products?.get(product.id) ?? product;
  if (lines.every((line) => saysTheSame(line.product, now(line)))) return;
  bills.change(key, (bill) => ({ lines: bill.lines.map((line) => ({ ...line, product: now(line) })) }));
}

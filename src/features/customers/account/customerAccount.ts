import type { ApiClient } from '@/api/createApiClient';
import type { PagedResult } from '@/components/lists/appendPage';
import type { AccountPayment } from '@/features/ledger/accountPayment';
import type { Statement } from '@/features/ledger/statement';
import { fetchPaymentMethods, moneyMethods } from '@/features/setup/paymentMethods/paymentMethod';

import { fetchCustomer } from '../customer';

/** A payment received from a customer. */
export interface CustomerCollection {
  id: string;
  /** Of the receipt. */
  number: string;
  status: 'Posted' | 'Cancelled';
  /** YYYY-MM-DD */
  receivedOn: string;
  amount: number;
  methodName: string;
  /** UTR or cheque number. */
  reference: string | null;
  cancelReason: string | null;
}

/** By the day on which the money came, the latest first. */
export function byDayReceived(a: CustomerCollection, b: CustomerCollection): number {
  return b.receivedOn.localeCompare(a.receivedOn);
}

/** What the customer has bought in the last year. */
export interface CustomerMedicines {
  /** The bill that "Repeat last bill" repeats. */
  lastInvoiceId: string | null;
  medicines: CustomerMedicine[];
}

export interface CustomerMedicine {
  productId: string;
  productName: string;
  /** On how many bills it was. */
  bills: number;
  /** YYYY-MM-DD */
  lastBought: string;
}

export type CustomerAccount = Awaited<ReturnType<typeof fetchCustomerAccount>>;

/** All that the customer's page shows. It does without the medicines where they can't be had. */
export async function fetchCustomerAccount(api: ApiClient, id: string) {
  const path = `/api/v1/customers/${id}`;
  const [customer, statement, collections, methods, medicines] = await Promise.all([
    fetchCustomer(api, id),
    api.get<Statement>(`${path}/statement`),
    api.get<PagedResult<CustomerCollection>>(`/api/v1/customers/collections?customerId=${id}&pageSize=20`),
    fetchPaymentMethods(api),
    api.get<CustomerMedicines>(`${path}/medicines`).catch(() => null),
  ]);
  return { customer, statement, collections: collections.items, methods: moneyMethods(methods), medicines };
}

/** Records money from a customer; the receipt's number is in the answer. */
export function recordCollection(
  api: ApiClient,
  at: { branchId: string; customerId: string },
  { date: receivedOn, ...payment }: AccountPayment,
  idempotencyKey: string,
): Promise<CustomerCollection> {
  const collection = { ...at, receivedOn, ...payment, notes: null };
  return api.post('/api/v1/customers/collections', collection, { idempotencyKey });
}

/** The amount is owed again. */
export function cancelReceipt(
  api: ApiClient,
  id: string,
  { reason, idempotencyKey }: { reason: string; idempotencyKey: string },
): Promise<CustomerCollection> {
  return api.post(`/api/v1/customers/collections/${id}/cancel`, { reason }, { idempotencyKey });
}

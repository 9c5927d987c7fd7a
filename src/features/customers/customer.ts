import type { ApiClient } from '@/api/createApiClient';
import type { Address } from '@/components/fields/address';

/** A regular customer with an account; the server keeps every figure. */
export interface Customer {
  id: string;
  /** Goes back to the server with every change. */
  version: number;
  name: string;
  mobile: string | null;
  email: string | null;
  /** Only businesses have one. */
  gstin: string | null;
  address: Address | null;
  /** Rupees; null when the business's own limit applies. */
  creditLimit: number | null;
  /** The limit in force; nothing above 0 means that there is none to show. */
  effectiveCreditLimit: number | null;
  /** Rupees that the customer owes; negative when they have paid in advance. */
  balance: number;
  notes: string | null;
}

/** A customer as lists and searches show it. */
export type CustomerSummary = Pick<Customer, 'id' | 'name' | 'mobile' | 'gstin'>;

export function fetchCustomer(api: ApiClient, id: string): Promise<Customer> {
  return api.get(`/api/v1/customers/${id}`);
}

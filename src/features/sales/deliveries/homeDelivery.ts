import type { ApiClient } from '@/api/createApiClient';

/** A bill on its way to the customer's door. */
export interface HomeDelivery {
  id: string;
  /** Goes back to the server with every change of the status. */
  version: number;
  invoiceNumber: string;
  /** Null for a walk-in sale. */
  customerName: string | null;
  address: string;
  phone: string | null;
  deliveredBy: string | null;
  /** Rupees to collect at the door; 0 when the bill is paid. */
  collectAmount: number;
  status: 'Pending' | 'OutForDelivery' | 'Delivered' | 'Cancelled';
}

/** The branch's deliveries that are neither made nor cancelled. */
export function fetchOpenDeliveries(api: ApiClient): Promise<HomeDelivery[]> {
  return api.get('/api/v1/sales/deliveries');
}

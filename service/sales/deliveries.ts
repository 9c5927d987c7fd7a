/*
 * Lists the home deliveries of the caller's branch, each joined with the number and customer name
 * of its bill, which are looked up anew for every answer.
 */
import type { HomeDelivery } from '@/features/sales/deliveries/homeDelivery';

import type { Api } from '../server/api';
import type { Service } from '../server/service';

/** A bill on its way to the customer's door. */
export interface Delivery {
  id: string;
  version: number;
  branchId: string;
  invoiceId: string;
  address: string;
  phone: string | null;
  deliveredBy: string | null;
  collectAmount: number;
  status: 'Pending' | 'OutForDelivery' | 'Delivered' | 'Cancelled';
}

/**
 * Delivered and cancelled ones are left out of the list unless the query asks with open=false.
 */
const OPEN: Delivery['status'][] = ['Pending', 'OutForDelivery'];

export function deliveryRoutes({ get }: Api, { state }: Service): void {
  get('/sales/deliveries', 'sales.view', ({ branch, query }): HomeDelivery[] =>
    state.deliveries
      .where({ branchId: branch.id })
      .filter(({ status }) => query.open === 'false' || OPEN.includes(status))
      .map((delivery) => {
        // A delivery whose bill isn't found is still listed, with an empty number and no name.
        const { number = '', customerName = null } = state.invoices.get(delivery.invoiceId) ?? {};
        return { ...delivery, invoiceNumber: number, customerName };
      }),
  );
}

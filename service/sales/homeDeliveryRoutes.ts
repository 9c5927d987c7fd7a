/*
 * Connects the home delivery requests to the functions that make, move and describe a delivery.
 * Those functions only build the new record; the routes here put it into the state.
 */
import { listedDeliveries, type HomeDelivery } from '@/features/sales/deliveries/homeDelivery';

import { deliveryAnswer, movedDelivery, newDelivery, type Delivery } from './homeDelivery';
import { invoicesById } from './salesInvoice';
import type { Api } from '../server/api';
import { byId, inBody } from '../server/byId';
import type { Service } from '../server/service';

export function homeDeliveryRoutes({ get, post }: Api, { state }: Service): void {
  const deliveries = byId(state.deliveries, 'not_found');
  const itsInvoice = inBody('invoiceId', invoicesById(state));
  // The amount to collect is worked out afresh for an open delivery, from what the customer owes
  // now, so an answer can show less than the stored record holds.
  const answer = (delivery: Delivery) => deliveryAnswer(state, delivery);

  get('/sales/deliveries', 'sales.view', ({ branch, query }): HomeDelivery[] =>
    listedDeliveries(state.deliveries.where({ branchId: branch.id }), query.open !== 'false').map(answer),
  );

  post('/sales/deliveries', 'sales.create', itsInvoice, (invoice, { branch, body }) =>
    answer(state.deliveries.put(newDelivery(state, invoice, branch.id, body))),
  );

  post('/sales/deliveries/:id/status', 'sales.create', deliveries, (delivery, { body }) =>
    answer(state.deliveries.put(movedDelivery(state, delivery, body))),
  );
}

/*
 * Lets a branch list its home deliveries, create one for a bill and move one to another status.
 * The two posts first resolve the record they are about, the bill from the body or the delivery
 * from the path, and store their result before answering. Every answer goes through the same
 * helper, which adds the bill's number and customer name without storing them.
 */
import { listedDeliveries, mayMoveTo, type HomeDelivery } from '@/features/sales/deliveries/homeDelivery';

import { newDelivery, type Delivery } from './homeDelivery';
import { invoicesById } from './salesInvoice';
import type { Api } from '../server/api';
import { byId, inBody } from '../server/byId';
import { nextVersion } from '../server/nextVersion';
import { fieldMessage, refuse } from '../server/refuse';
import type { Service } from '../server/service';

export function deliveryRoutes({ get, post }: Api, { state }: Service): void {
  const deliveries = byId(state.deliveries, 'not_found');
  const itsInvoice = inBody('invoiceId', invoicesById(state));

  function answer(delivery: Delivery): HomeDelivery {
    const { number = '', customerName = null } = state.invoices.get(delivery.invoiceId) ?? {};
    return { ...delivery, invoiceNumber: number, customerName };
  }

  // Only the exact text false turns the open filter off; a missing value keeps it on.
  get('/sales/deliveries', 'sales.view', ({ branch, query }): HomeDelivery[] =>
    listedDeliveries(state.deliveries.where({ branchId: branch.id }), query.open !== 'false').map(answer),
  );

  post('/sales/deliveries', 'sales.create', itsInvoice, (invoice, { branch, body }) =>
    answer(state.deliveries.put(newDelivery(invoice, branch.id, body))),
  );

  post('/sales/deliveries/:id/status', 'sales.create', deliveries, (delivery, { body }) => {
    const version = nextVersion(delivery, body);
    const { status } = body as Pick<HomeDelivery, 'status'>;
    // Checked before the put, so a refused step leaves the stored delivery as it was.
    if (!mayMoveTo(delivery, status)) {
      refuse('validation_failed', { errors: { status: [fieldMessage('enum', { propertyName: 'Status' })] } });
    }
    return answer(state.deliveries.put({ ...delivery, status, version }));
  });
}

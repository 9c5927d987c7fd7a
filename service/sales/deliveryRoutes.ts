import { randomUUID } from 'node:crypto';

import {
  isOpen,
  mayDeliver,
  mayMoveTo,
  type DeliveryRequest,
  type HomeDelivery,
} from '@/features/sales/deliveries/homeDelivery';
import { optional } from '@/format/typed';

import { invoicesById } from './invoicesById';
import { isAmount } from '../money/amounts';
import type { Api } from '../server/api';
import { byId, inBody } from '../server/byId';
import { nextVersion } from '../server/nextVersion';
import { fieldMessage, refuse } from '../server/refuse';
import { requiredTexts } from '../server/requiredTexts';
import type { Service } from '../server/service';

/** A bill on its way to the customer's door. */
export interface Delivery extends Omit<HomeDelivery, 'invoiceNumber' | 'customerName'> {
  branchId: string;
  invoiceId: string;
}

/** Of those that are done, too. */
const RECENT = 100;

export function deliveryRoutes({ get, post }: Api, { state }: Service): void {
  const deliveries = byId(state.deliveries, 'not_found');
  const itsInvoice = inBody('invoiceId', invoicesById(state));

  function answer(delivery: Delivery): HomeDelivery {
    const { number = '', customerName = null } = state.invoices.get(delivery.invoiceId) ?? {};
    return { ...delivery, invoiceNumber: number, customerName };
  }

  get('/sales/deliveries', 'sales.view', ({ branch, query }): HomeDelivery[] => {
    const here = state.deliveries.where({ branchId: branch.id });
    // Who has waited longest is first; among those that are done, the latest.
    const listed = query.open === 'false' ? here.slice(-RECENT).reverse() : here.filter(isOpen);
    return listed.map(answer);
  });

  post('/sales/deliveries', 'sales.create', itsInvoice, (invoice, { branch, body }) => {
    const { address } = requiredTexts(body, 'address');
    const { phone, deliveredBy, collectAmount } = body as DeliveryRequest;
    if (!isAmount(collectAmount) || collectAmount < 0) {
      const message = fieldMessage('predicate', { propertyName: 'Collect amount' });
      refuse('validation_failed', { errors: { collectAmount: [message] } });
    }
    const { id: invoiceId, number } = invoice;
    if (!mayDeliver(invoice)) refuse('sales.already_cancelled', { values: { number } });
    return answer(
      state.deliveries.put({
        id: randomUUID(),
        version: 1,
        branchId: branch.id,
        invoiceId,
        address: address.trim(),
        phone: optional(phone),
        deliveredBy: optional(deliveredBy),
        collectAmount,
        status: 'Pending',
      }),
    );
  });

  post('/sales/deliveries/:id/status', 'sales.create', deliveries, (delivery, { body }) => {
    const version = nextVersion(delivery, body);
    const { status } = body as Pick<HomeDelivery, 'status'>;
    if (!mayMoveTo(delivery, status)) {
      refuse('validation_failed', { errors: { status: [fieldMessage('enum', { propertyName: 'Status' })] } });
    }
    return answer(state.deliveries.put({ ...delivery, status, version }));
  });
}

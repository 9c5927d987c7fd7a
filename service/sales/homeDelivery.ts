import { randomUUID } from 'node:crypto';

import {
  mayDeliver,
  type DeliveryRequest,
  type HomeDelivery,
} from '@/features/sales/deliveries/homeDelivery';
import { optional } from '@/format/typed';

import type { Invoice } from './salesInvoice';
import { isAmount } from '../money/amounts';
import { requiredTexts } from '../server/checkName';
import { fieldMessage, refuse } from '../server/refuse';

/** A bill on its way to the customer's door. */
export interface Delivery extends Omit<HomeDelivery, 'invoiceNumber' | 'customerName'> {
  branchId: string;
  invoiceId: string;
}

/** A delivery as it is ordered, if the bill can be sent. */
export function newDelivery(invoice: Invoice, branchId: string, body: unknown): Delivery {
  const { address } = requiredTexts(body, 'address');
  const { phone, deliveredBy, collectAmount } = body as DeliveryRequest;
  if (!isAmount(collectAmount) || collectAmount < 0) {
    const message = fieldMessage('predicate', { propertyName: 'Collect amount' });
    refuse('validation_failed', { errors: { collectAmount: [message] } });
  }
  const { id: invoiceId, number } = invoice;
  if (!mayDeliver(invoice)) refuse('sales.already_cancelled', { values: { number } });
  return {
    id: randomUUID(),
    version: 1,
    branchId,
    invoiceId,
    address: address.trim(),
    phone: optional(phone),
    deliveredBy: optional(deliveredBy),
    collectAmount,
    status: 'Pending',
  };
}

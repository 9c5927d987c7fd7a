import { randomUUID } from 'node:crypto';

import {
  isOpen,
  mayMoveTo,
  whyNotDeliver,
  type DeliveryRequest,
  type HomeDelivery,
} from '@/features/sales/deliveries/homeDelivery';
import type { Rupees } from '@/format/money';
import { optional } from '@/format/typed';

import type { Invoice } from './salesInvoice';
import { accountOf } from '../ledger/dues';
import { isAmount, toPaise, toRupees } from '../money/amounts';
import type { State } from '../records/state';
import { requiredTexts } from '../server/checkTexts';
import { nextVersion } from '../server/nextVersion';
import { fieldMessage, refuse } from '../server/refuse';

/** A bill on its way to the customer's door. */
export interface Delivery extends Omit<HomeDelivery, 'invoiceNumber' | 'customerName'> {
  branchId: string;
  invoiceId: string;
}

/** Makes the home delivery of a bill; refused when the bill can't be delivered. */
export function newDelivery(
  { deliveries }: State,
  invoice: Invoice,
  branchId: string,
  body: unknown,
): Delivery {
  const { address } = requiredTexts(body, 'address');
  const { phone, deliveredBy, collectAmount } = body as DeliveryRequest;
  if (!isAmount(collectAmount) || collectAmount < 0) {
    const message = fieldMessage('predicate', { propertyName: 'Collect amount' });
    refuse('validation_failed', { errors: { collectAmount: [message] } });
  }
  const { id: invoiceId, number } = invoice;
  const refusal = whyNotDeliver(invoice, deliveries.where({ invoiceId }).some(isOpen));
  if (refusal) refuse(refusal, { values: { number } });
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

/** A delivery with its next status, or cancelled; refused when it can't take that step. */
export function movedDelivery(state: State, delivery: Delivery, body: unknown): Delivery {
  const version = nextVersion(delivery, body);
  const { status } = body as Pick<HomeDelivery, 'status'>;
  if (!mayMoveTo(delivery, status)) {
    refuse('validation_failed', { errors: { status: [fieldMessage('enum', { propertyName: 'Status' })] } });
  }
  const moved = { ...delivery, status, version };
  return isOpen(moved) ? moved : { ...moved, collectAmount: stillToCollect(state, delivery) };
}

/** Takes what went back to the customer's account off what is collected at the door. */
export function collectLess({ deliveries }: State, invoiceId: string, credited: Rupees): void {
  for (const delivery of deliveries.where({ invoiceId }).filter(isOpen)) {
    const left = toRupees(Math.max(0, toPaise(delivery.collectAmount) - toPaise(credited)));
    deliveries.put({ ...delivery, collectAmount: left, version: delivery.version + 1 });
  }
}

/** What is collected at the door now: of what the bill has put on account, no more than the customer still owes. */
function stillToCollect({ invoices, customerLedger }: State, delivery: Delivery): number {
  const { collectAmount, invoiceId } = delivery;
  const { customerId = null, creditAmount = 0 } = invoices.get(invoiceId) ?? {};
  if (!isOpen(delivery) || !customerId) return collectAmount;
  const { balance } = accountOf(customerLedger, customerId);
  const onAccount = Math.min(toPaise(collectAmount), toPaise(creditAmount));
  const paidSince = Math.max(0, onAccount - Math.max(0, balance));
  return toRupees(toPaise(collectAmount) - paidSince);
}

/** Cancels what is still on its way of a bill from which nothing is left to deliver. */
export function cancelDeliveries({ deliveries }: State, invoiceId: string): void {
  for (const delivery of deliveries.where({ invoiceId }).filter(isOpen)) {
    deliveries.put({ ...delivery, status: 'Cancelled', version: delivery.version + 1 });
  }
}

/** A delivery with what its bill tells of it. */
export function deliveryAnswer(state: State, delivery: Delivery): HomeDelivery {
  const { number = '', customerName = null } = state.invoices.get(delivery.invoiceId) ?? {};
  const collectAmount = stillToCollect(state, delivery);
  return { ...delivery, collectAmount, invoiceNumber: number, customerName };
}

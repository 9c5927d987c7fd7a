import type { ApiClient } from '@/api/createApiClient';
import { optional, parseDecimal } from '@/format/typed';

import { mayReturn, type SalesInvoice } from '../invoices/salesInvoice';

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

export interface DeliveryRequest extends Pick<
  HomeDelivery,
  'address' | 'phone' | 'deliveredBy' | 'collectAmount'
> {
  invoiceId: string;
  notes: null;
}

/** Whether a bill can be delivered at home: not when it is cancelled. */
export function mayDeliver({ status }: Pick<SalesInvoice, 'status'>): boolean {
  return status === 'Posted';
}

/**
 * The server's code for why a bill can't be delivered now; undefined when it can. `isUnderWay` tells that it
 * has a delivery already.
 */
export function whyNotDeliver(invoice: Pick<SalesInvoice, 'status' | 'lines'>, isUnderWay: boolean) {
  if (!mayDeliver(invoice)) return 'sales.already_cancelled';
  if (!mayReturn(invoice)) return 'sales.delivery_returned';
  return isUnderWay ? 'sales.delivery_under_way' : undefined;
}

/** The filters of the list: deliveries that are still to be made, or all. */
export const DELIVERY_FILTERS = ['open', 'all'] as const;

type DeliveryFilter = (typeof DELIVERY_FILTERS)[number];

export const USUAL_FILTER: DeliveryFilter = 'open';

/** The first values of a delivery: the customer's address and number, and nothing to collect. */
export const newDelivery = ({ customerAddress, customerMobile }: SalesInvoice) => ({
  address: customerAddress ?? '',
  phone: customerMobile ?? '',
  deliveredBy: '',
  collectAmount: '0',
});

export type TypedDelivery = ReturnType<typeof newDelivery>;

/** The typed delivery as the server takes it; null while the amount to collect is none. */
export function deliveryRequest(
  { id: invoiceId }: SalesInvoice,
  { address, phone, deliveredBy, ...typed }: TypedDelivery,
): DeliveryRequest | null {
  const collectAmount = parseDecimal(typed.collectAmount) ?? 0;
  if (Number.isNaN(collectAmount)) return null;
  return {
    invoiceId,
    address: address.trim(),
    phone: optional(phone),
    deliveredBy: optional(deliveredBy),
    collectAmount,
    notes: null,
  };
}

type Status = HomeDelivery['status'];

const NEXT_STATUS = { Pending: 'OutForDelivery', OutForDelivery: 'Delivered' } as const;

/** The next status of a delivery; undefined once it is made or cancelled. */
export function nextStatus({ status }: Pick<HomeDelivery, 'status'>) {
  return status in NEXT_STATUS ? NEXT_STATUS[status as keyof typeof NEXT_STATUS] : undefined;
}

export function isOpen(delivery: Pick<HomeDelivery, 'status'>): boolean {
  return nextStatus(delivery) !== undefined;
}

/** A list of all is cut off after so many. */
const MOST_LISTED = 100;

/**
 * Sorts deliveries for the list: open ones by how long they have waited, all of them with the latest first.
 */
export function listedDeliveries<Known extends Pick<HomeDelivery, 'status'>>(
  byAge: readonly Known[],
  isOpenOnly: boolean,
): Known[] {
  return isOpenOnly ? byAge.filter(isOpen) : byAge.slice(-MOST_LISTED).reverse();
}

export function mayMoveTo(delivery: Pick<HomeDelivery, 'status'>, status: Status): boolean {
  return isOpen(delivery) && (status === 'Cancelled' || status === nextStatus(delivery));
}

/** Loads the branch's deliveries that are neither made nor cancelled. */
export function fetchOpenDeliveries(api: ApiClient): Promise<HomeDelivery[]> {
  return api.get('/api/v1/sales/deliveries');
}

export function fetchDeliveries(
  api: ApiClient,
  branchId: string,
  isOpenOnly: boolean,
): Promise<HomeDelivery[]> {
  return api.get(`/api/v1/sales/deliveries?branchId=${branchId}&open=${isOpenOnly}`);
}

export function createDelivery(
  api: ApiClient,
  delivery: DeliveryRequest,
  idempotencyKey: string,
): Promise<HomeDelivery> {
  return api.post('/api/v1/sales/deliveries', delivery, { idempotencyKey });
}

export function moveDelivery(
  api: ApiClient,
  { id, version }: HomeDelivery,
  status: Status,
): Promise<HomeDelivery> {
  return api.post(`/api/v1/sales/deliveries/${id}/status`, { status, version });
}

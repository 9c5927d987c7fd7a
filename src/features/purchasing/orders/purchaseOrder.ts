import type { ApiClient } from '@/api/createApiClient';
import { statusTable } from '@/components/display/statusTexts';
import type { PagedResult } from '@/components/lists/pagePaths';
import type { Rupees } from '@/format/money';

export type OrderStatus = 'Draft' | 'Sent' | 'PartlyReceived' | 'Received' | 'Closed' | 'Cancelled';

export const ORDER_STATUS = statusTable({
  Draft: { label: 'purchasing.orderStatus.draft', tone: 'warning', icon: 'pencil-outline' },
  Sent: { label: 'purchasing.orderStatus.sent', tone: 'info', icon: 'send-outline' },
  PartlyReceived: {
    label: 'purchasing.orderStatus.partlyReceived',
    tone: 'primary',
    icon: 'truck-delivery-outline',
  },
  Received: { label: 'purchasing.orderStatus.received', tone: 'success', icon: 'check-circle-outline' },
  Closed: { label: 'purchasing.orderStatus.closed', tone: 'neutral', icon: 'lock-outline' },
  Cancelled: {
    label: 'purchasing.orderStatus.cancelled',
    tone: 'neutral',
    icon: 'close-circle-outline',
    variant: 'outline',
  },
});

/** An order as the list shows it. */
export interface PurchaseOrderSummary {
  id: string;
  /** The order's number; null until it is sent. */
  number: string | null;
  status: OrderStatus;
  supplierName: string;
  /** YYYY-MM-DD */
  expectedOn: string | null;
  lineCount: number;
}

/** What a supplier is asked to deliver, and how much of it has come. */
export interface PurchaseOrder extends PurchaseOrderSummary {
  /** Goes back to the server with every change. */
  version: number;
  supplierId: string;
  supplierPhone: string | null;
  /** YYYY-MM-DD */
  sentOn: string | null;
  /** For the supplier to read. */
  notes: string | null;
  lines: PurchaseOrderLine[];
}

export interface PurchaseOrderLine extends OrderRequestLine {
  lineNumber: number;
  productName: string;
  packName: string;
  unitsPerPack: number;
  /** In the product's base unit, like `receivedUnits` and `outstandingUnits`. */
  orderedUnits: number;
  receivedUnits: number;
  /** What is still to come; nothing more once the order has ended. */
  outstandingUnits: number;
}

type HasStatus = Pick<PurchaseOrderSummary, 'status'>;

/**
 * Whether an order can be edited or sent: only as a draft, since later it stays as the supplier has read it.
 */
export function mayChange({ status }: HasStatus): boolean {
  return status === 'Draft';
}

/** Something is still to be done or to come. */
function isOpen({ status }: HasStatus): boolean {
  return status === 'Draft' || isAwaited({ status });
}

/** Whether goods can be received for an order: it was sent, and not everything has come. */
export function isAwaited({ status }: HasStatus): boolean {
  return status === 'Sent' || status === 'PartlyReceived';
}

/** Whether nothing more is expected for an order, whatever has come. */
export function hasEnded({ status }: HasStatus): boolean {
  return status === 'Closed' || status === 'Cancelled';
}

export type OrderStep = 'send' | 'close' | 'cancel';

export const STATUS_AFTER = { send: 'Sent', close: 'Closed', cancel: 'Cancelled' } as const;

/**
 * How an order can be ended: closed when something of it has come, else cancelled; null once it has ended.
 */
export function endingOf({ status }: HasStatus): 'close' | 'cancel' | null {
  if (status === 'PartlyReceived') return 'close';
  return status === 'Draft' || status === 'Sent' ? 'cancel' : null;
}

export type OrderFilter = 'open' | 'all';

/** The filter with which the list of orders opens. */
export const USUAL_FILTER: OrderFilter = 'open';

/** How the list of orders is divided, from top to bottom. */
const SECTIONS = ['draft', 'awaiting', 'partly', 'done'] as const;

export function sectionOf({ status }: PurchaseOrderSummary): (typeof SECTIONS)[number] {
  const open = { Draft: 'draft', Sent: 'awaiting', PartlyReceived: 'partly' } as const;
  return (open as Partial<Record<string, 'draft' | 'awaiting' | 'partly'>>)[status] ?? 'done';
}

/** The orders that a filter keeps, section by section; in each, the one written last stays first. */
export function arranged(
  orders: readonly PurchaseOrderSummary[],
  filter: OrderFilter,
): PurchaseOrderSummary[] {
  const kept = filter === 'open' ? orders.filter(isOpen) : orders;
  return SECTIONS.flatMap((section) => kept.filter((order) => sectionOf(order) === section));
}

/** The value of an order. Lines without a rate add nothing. */
export function orderValue(lines: readonly Pick<PurchaseOrderLine, 'quantity' | 'ratePerPack'>[]): Rupees {
  return lines.reduce((sum, { quantity, ratePerPack }) => sum + (quantity ?? 0) * (ratePerPack ?? 0), 0);
}

type Counted = Pick<PurchaseOrderLine, 'orderedUnits' | 'receivedUnits'>;

/**
 * The share of the ordered goods that has come, from 0 to 1. Too much of one product doesn't make up for
 * another.
 */
export function receivedShare(lines: readonly Counted[]): number {
  const sum = (unitsOf: (line: Counted) => number) => lines.reduce((all, line) => all + unitsOf(line), 0);
  const ordered = sum(({ orderedUnits }) => orderedUnits ?? 0);
  const received = sum((line) => Math.min(line.receivedUnits ?? 0, line.orderedUnits ?? 0));
  return ordered > 0 ? received / ordered : 0;
}

/** How much of an order has come, for its own page; null where there is nothing to tell. */
export function orderProgress({ status, lines }: Pick<PurchaseOrder, 'status' | 'lines'>): number | null {
  const share = receivedShare(lines);
  const isOrdered = lines.some(({ orderedUnits }) => orderedUnits > 0);
  if (status === 'Draft' || !isOrdered || (status === 'Cancelled' && share === 0)) return null;
  return share;
}

/** A share from 0 to 1 as a whole percentage; 100 only when nothing is missing. */
export function wholePercent(share: number): number {
  return share < 1 ? Math.min(99, Math.round(share * 100)) : 100;
}

export const MOST_ORDER_LINES = 500;

/** A product that is running out, and how much of it to order. */
export interface OrderSuggestion {
  productId: string;
  packId: string;
  suggestedPacks: number;
  /** At the last purchase; null, like `lastSupplierId`, for what was never bought. */
  lastRatePerPack: Rupees | null;
  lastSupplierId: string | null;
  /** What can be sold today, in the product's base unit. */
  sellable: number;
  minimumQuantity: number;
}

export interface PurchaseOrderInput {
  branchId: string;
  supplierId: string;
  expectedOn: string | null;
  notes: string | null;
  lines: OrderRequestLine[];
}

export interface OrderRequestLine {
  productId: string;
  packId: string;
  /** Packs. */
  quantity: number;
  ratePerPack: Rupees | null;
}

export const ORDERS = '/api/v1/purchasing/orders';

export function fetchOrder(api: ApiClient, id: string): Promise<PurchaseOrder> {
  return api.get(`${ORDERS}/${id}`);
}

const LATEST = 50;

/** How many of a branch's latest orders are open, and whether there are older ones. */
export async function countOpenOrders(
  api: ApiClient,
  branchId: string,
): Promise<{ open: number; mayBeMore: boolean }> {
  const path = `${ORDERS}?branchId=${branchId}&pageSize=${LATEST}`;
  const { items, totalCount } = await api.get<PagedResult<PurchaseOrderSummary>>(path);
  return { open: items.filter(isOpen).length, mayBeMore: items.length >= LATEST || totalCount > LATEST };
}

export function fetchSuggestions(api: ApiClient, branchId: string): Promise<OrderSuggestion[]> {
  return api.get(`${ORDERS}/suggestions?branchId=${branchId}`);
}

export function createOrder(
  api: ApiClient,
  order: PurchaseOrderInput,
  idempotencyKey: string,
): Promise<PurchaseOrder> {
  return api.post(ORDERS, order, { idempotencyKey });
}

/** Changes a draft order. Refused when somebody else has changed it since this version. */
export function saveOrder(
  api: ApiClient,
  { id, version }: Pick<PurchaseOrder, 'id' | 'version'>,
  order: PurchaseOrderInput,
): Promise<PurchaseOrder> {
  return api.put(`${ORDERS}/${id}`, { order, version });
}

export function moveOrder(
  api: ApiClient,
  id: string,
  step: OrderStep,
  idempotencyKey: string,
): Promise<PurchaseOrder> {
  return api.post(`${ORDERS}/${id}/${step}`, {}, { idempotencyKey });
}

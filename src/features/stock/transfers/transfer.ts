import type { ApiClient } from '@/api/createApiClient';
import { statusTable } from '@/components/display/statusTexts';
import type { PagedResult } from '@/components/lists/pagePaths';
import type { Branch } from '@/features/setup/branches/branch';

/** The states of a transfer. Between branches stock is in transit until the other branch has received it. */
export type TransferStatus = 'InTransit' | 'Received' | 'Cancelled';

export const TRANSFER_STATUS = statusTable<TransferStatus>({
  InTransit: { label: 'stock.transferStatus.inTransit', tone: 'warning', icon: 'truck-fast-outline' },
  Received: { label: 'stock.transferStatus.received', tone: 'success', icon: 'check-circle-outline' },
  Cancelled: { label: 'stock.transferStatus.cancelled', tone: 'neutral', icon: 'cancel', variant: 'outline' },
});

/** A transfer as the list shows it. */
export interface TransferSummary {
  id: string;
  number: string;
  fromBranchId: string;
  fromBranchCode: string;
  /** The sending branch itself when stock only moves between its shelves. */
  toBranchId: string;
  toBranchCode: string;
  status: TransferStatus;
  /** YYYY-MM-DD */
  dispatchedOn: string;
  lineCount: number;
}

/** Stock that moves to another place, or to another branch. */
export interface StockTransfer extends TransferSummary {
  /** YYYY-MM-DD */
  receivedOn: string | null;
  /** When it was called back. */
  cancelledAt: string | null;
  notes: string | null;
  lines: StockTransferLine[];
}

export interface StockTransferLine {
  lineNumber: number;
  productName: string;
  batchNumber: string;
  expiryDate: string;
  fromLocationName: string;
  /** Null until the other branch has put it down. */
  toLocationName: string | null;
  /** In base units. */
  quantity: number;
}

export interface StockTransferRequest {
  fromBranchId: string;
  toBranchId: string;
  notes: string | null;
  lines: TransferRequestLine[];
}

export interface TransferRequestLine {
  productId: string;
  batchId: string;
  fromLocationId: string;
  /** Null when another branch receives it: it decides then. */
  toLocationId: string | null;
  /** In base units. */
  quantity: number;
}

export const MOST_LINES = 200;

/**
 * Whether two branches are in different states. Between them stock is sold with a tax invoice, not
 * transferred.
 */
export function isInterstate(from: Pick<Branch, 'stateCode'>, to: Pick<Branch, 'stateCode'>): boolean {
  return from.stateCode !== to.stateCode;
}

type Sent = Pick<TransferSummary, 'status'> & { sentAt: string };

/** Compares two transfers, to sort those in transit first and then the latest. */
export function onTheWayFirst(a: Sent, b: Sent): number {
  return (
    Number(b.status === 'InTransit') - Number(a.status === 'InTransit') || b.sentAt.localeCompare(a.sentAt)
  );
}

export type TransferSegment = 'incoming' | 'outgoing' | 'shelf';

/** The kinds of transfers with their looks, in the order in which they are offered. */
export const SEGMENT_LOOKS = {
  incoming: { icon: 'truck-delivery-outline', tone: 'blue' },
  outgoing: { icon: 'truck-fast-outline', tone: 'indigo' },
  shelf: { icon: 'swap-horizontal', tone: 'teal' },
} as const satisfies Record<TransferSegment, object>;

/** The kind of a transfer, as a branch sees it. */
export function transferSegment(
  { fromBranchId, toBranchId }: Pick<TransferSummary, 'fromBranchId' | 'toBranchId'>,
  branchId: string,
): TransferSegment {
  if (fromBranchId === toBranchId) return 'shelf';
  return toBranchId === branchId ? 'incoming' : 'outgoing';
}

/** Whether a branch can receive a transfer: only one that is on its way there. */
export function mayReceive(
  { status, toBranchId }: Pick<TransferSummary, 'status' | 'toBranchId'>,
  branchId: string | undefined,
): boolean {
  return status === 'InTransit' && toBranchId === branchId;
}

/** Whether a branch can call a transfer back: only one that it has sent and nobody has received yet. */
export function mayCallBack(
  { status, fromBranchId }: Pick<TransferSummary, 'status' | 'fromBranchId'>,
  branchId: string | undefined,
): boolean {
  return status === 'InTransit' && fromBranchId === branchId;
}

/**
 * The kind of transfers that the list opens with: those that wait to be received, else the first kind that
 * has any.
 */
export function firstSegment(transfers: readonly TransferSummary[], branchId: string): TransferSegment {
  const segmentOf = (transfer: TransferSummary) => transferSegment(transfer, branchId);
  if (transfers.some((transfer) => mayReceive(transfer, branchId))) return 'incoming';
  const kinds = ['shelf', 'outgoing', 'incoming'] as const;
  return kinds.find((kind) => transfers.some((transfer) => segmentOf(transfer) === kind)) ?? 'shelf';
}

const TRANSFERS = '/api/v1/inventory/transfers';

/** Loads the transfers of a branch: those in transit first, then the newest. */
export function fetchTransfers(api: ApiClient, branchId: string): Promise<PagedResult<TransferSummary>> {
  return api.get(`${TRANSFERS}?branchId=${branchId}&pageSize=50`);
}

export function fetchTransfer(api: ApiClient, id: string): Promise<StockTransfer> {
  return api.get(`${TRANSFERS}/${id}`);
}

/**
 * Sends stock to another branch, or moves it between shelves. It leaves its place at once; between shelves it
 * also arrives at once.
 */
export function sendTransfer(
  api: ApiClient,
  request: StockTransferRequest,
  idempotencyKey: string,
): Promise<StockTransfer> {
  return api.post(TRANSFERS, request, { idempotencyKey });
}

/** Puts arrived stock down at a location of the receiving branch. */
export function receiveTransfer(
  api: ApiClient,
  id: string,
  toLocationId: string,
  idempotencyKey: string,
): Promise<StockTransfer> {
  return api.post(`${TRANSFERS}/${id}/receive`, { toLocationId, lines: null }, { idempotencyKey });
}

/** Calls a transfer back: its stock returns to where it came from. */
export function callBackTransfer(api: ApiClient, id: string, idempotencyKey: string): Promise<StockTransfer> {
  return api.post(`${TRANSFERS}/${id}/cancel`, {}, { idempotencyKey });
}

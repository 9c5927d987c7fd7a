import type { ApiClient } from '@/api/createApiClient';
import { statusTable } from '@/components/display/statusTexts';
import type { PagedResult } from '@/components/lists/appendPage';

/** Between branches stock is on its way until the other branch has received it. */
export type TransferStatus = 'InTransit' | 'Received' | 'Cancelled';

export const TRANSFER_STATUS = statusTable<TransferStatus>({
  InTransit: { label: 'stock.transferStatus.inTransit', tone: 'warning', icon: 'truck-fast-outline' },
  Received: { label: 'stock.transferStatus.received', tone: 'success', icon: 'check-circle-outline' },
  Cancelled: { label: 'stock.transferStatus.cancelled', tone: 'neutral', icon: 'cancel', variant: 'outline' },
});

/** Stock that moves to another place, or to another branch. */
export interface StockTransfer {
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

export type TransferSegment = 'incoming' | 'outgoing' | 'shelf';

/** What a transfer is to a branch. */
export function transferSegment(
  { fromBranchId, toBranchId }: Pick<StockTransfer, 'fromBranchId' | 'toBranchId'>,
  branchId: string,
): TransferSegment {
  if (fromBranchId === toBranchId) return 'shelf';
  return toBranchId === branchId ? 'incoming' : 'outgoing';
}

export function fetchTransfers(api: ApiClient, branchId: string): Promise<PagedResult<StockTransfer>> {
  return api.get(`/api/v1/inventory/transfers?branchId=${branchId}&pageSize=50`);
}

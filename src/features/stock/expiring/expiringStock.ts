import type { ApiClient } from '@/api/createApiClient';
import type { BaseUnit } from '@/features/catalog/products/baseUnits';

import type { BatchPlace, ExpiryStatus } from '../batches/batch';

/** A batch at one location that has expired or will within the days that the business is warned ahead. */
export interface ExpiringStockRow extends BatchPlace {
  productId: string;
  productName: string;
  batchId: string;
  batchNumber: string;
  /** YYYY-MM-DD */
  expiryDate: string | null;
  status: ExpiryStatus;
  baseUnit: BaseUnit;
}

/** A batch that has expired or soon will, with all places where it lies. */
export interface ExpiringBatch extends Omit<ExpiringStockRow, keyof BatchPlace> {
  key: string;
  onHand: number;
  locations: BatchPlace[];
}

export function fetchExpiringStock(api: ApiClient, branchId: string): Promise<ExpiringStockRow[]> {
  return api.get(`/api/v1/inventory/expiring?branchId=${branchId}`);
}

/** Puts the places of each batch together. The batch that expires first comes first. */
export function groupExpiring(rows: readonly ExpiringStockRow[]): ExpiringBatch[] {
  const batches = new Map<string, ExpiringBatch>();
  rows.forEach(({ locationId, locationName, onHand, ...batch }, index) => {
    const key = batch.batchId || `row-${index}`;
    const known = batches.get(key) ?? { ...batch, key, onHand: 0, locations: [] };
    batches.set(key, {
      ...known,
      // A server may send numbers as texts: "5" and "3" must make 8, not 53.
      onHand: known.onHand + (Number(onHand) || 0),
      locations: [...known.locations, { locationId, locationName, onHand }],
    });
  });
  return [...batches.values()].sort(byExpiry);
}

/** Which batches the list shows. */
type ExpiringFilter = 'all' | 'Expired' | 'NearExpiry';

export const USUAL_FILTER: ExpiringFilter = 'all';

export function isExpired({ status }: ExpiringBatch): boolean {
  return status === 'Expired';
}

export function filterExpiring(
  batches: readonly ExpiringBatch[],
  filter: ExpiringFilter,
): readonly ExpiringBatch[] {
  return batches.filter((batch) => filter === 'all' || isExpired(batch) === (filter === 'Expired'));
}

function byExpiry(a: ExpiringBatch, b: ExpiringBatch): number {
  const [dateA, dateB] = [a.expiryDate ?? '', b.expiryDate ?? ''];
  if (a.status !== b.status && (a.status === 'Expired' || b.status === 'Expired')) {
    return a.status === 'Expired' ? -1 : 1;
  }
  if (dateA !== dateB) return dateA < dateB ? -1 : 1;
  return a.productName.localeCompare(b.productName);
}

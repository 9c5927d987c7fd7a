import type { ApiClient } from '@/api/createApiClient';
import { statusTable } from '@/components/display/statusTexts';

/**
 * The states of a batch by its expiry. `NearExpiry` is within the days that the business wants to be warned
 * ahead.
 */
export type ExpiryStatus = 'Ok' | 'NearExpiry' | 'Expired';

export const EXPIRY_STATUS = statusTable<ExpiryStatus>({
  Ok: { label: 'stock.expiryStatus.ok', tone: 'success', icon: 'check-circle-outline' },
  NearExpiry: { label: 'stock.expiryStatus.nearExpiry', tone: 'warning', icon: 'clock-alert-outline' },
  Expired: { label: 'stock.expiryStatus.expired', tone: 'error', icon: 'close-octagon-outline' },
});

/** A batch of a product, whether or not any of it is left. */
export interface ProductBatch {
  id: string;
  batchNumber: string;
  /** YYYY-MM-DD */
  expiryDate: string;
  status: ExpiryStatus;
}

/** How much of a batch lies at one location, in base units. */
export interface BatchPlace {
  locationId: string;
  /** With the places that it lies in. */
  locationName: string;
  onHand: number;
}

type Offered = Pick<ProductBatch, 'id' | 'expiryDate'>;

/** Makes the comparison by which forms sort batches: sold-out ones last, and the soonest expiry first. */
export function hereFirst(liesHere: ReadonlySet<string>) {
  return (a: Offered, b: Offered) =>
    Number(liesHere.has(b.id)) - Number(liesHere.has(a.id)) || a.expiryDate.localeCompare(b.expiryDate);
}

/** Loads the batches of a product: those in the branch first, then by expiry. */
export function fetchBatches(api: ApiClient, productId: string, branchId: string): Promise<ProductBatch[]> {
  return api.get(`/api/v1/catalog/products/${productId}/batches?branchId=${branchId}`);
}

/** The location that holds most of a batch; the first one of equals. */
export function fullestPlace(places: readonly BatchPlace[]): BatchPlace | undefined {
  return places.reduce<BatchPlace | undefined>(
    (fullest, place) => (fullest && fullest.onHand >= place.onHand ? fullest : place),
    undefined,
  );
}

/** The batch that a form begins with: one that can be sold, or an expired one to write off. */
export function offeredBatch(
  batches: readonly ProductBatch[],
  wantsExpired = false,
): ProductBatch | undefined {
  return batches.find(({ status }) => (status === 'Expired') === wantsExpired) ?? batches[0];
}

export const LONGEST_NUMBER = 30;

const BATCH_NUMBER = /^[A-Z0-9/.-]+$/i;

export function isBatchNumber(number: string): boolean {
  return BATCH_NUMBER.test(number) && number.length <= LONGEST_NUMBER;
}

import type { ApiClient } from '@/api/createApiClient';
import type { BaseUnit } from '@/features/catalog/products/baseUnits';
import type { Rupees } from '@/format/money';

import type { BatchPlace, ExpiryStatus } from '../batches/batch';

/** The stock of one product in a branch, in base units. */
export interface ProductStockView {
  productName: string;
  baseUnit: BaseUnit;
  onHand: number;
  /** Without what has expired. */
  sellable: number;
  /** The batches that hold stock here, in the order in which they are sold. */
  batches: BatchStock[];
}

export interface BatchStock {
  batchId: string;
  batchNumber: string;
  /** YYYY-MM-DD */
  expiryDate: string;
  status: ExpiryStatus;
  /** Rupees a pack. */
  mrp: Rupees;
  mrpPackName: string;
  onHand: number;
  locations: BatchPlace[];
}

export function fetchProductStock(
  api: ApiClient,
  productId: string,
  branchId: string,
): Promise<ProductStockView> {
  return api.get(`/api/v1/inventory/stock?productId=${productId}&branchId=${branchId}`);
}

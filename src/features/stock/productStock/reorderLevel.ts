import type { ApiClient } from '@/api/createApiClient';
import { decimalText, parseDecimal } from '@/format/typed';

/** The minimum stock of a product at a branch. All quantities are in base units. */
export interface ReorderLevel {
  productId: string;
  /** With so much to sell, or less, the product is low in stock. */
  minimumQuantity: number;
  /** The usual order; null or 0 for none. */
  reorderQuantity: number | null;
}

/** The reorder level of a product; null when it has none. */
export function levelOf(productId: string, levels: readonly ReorderLevel[]): ReorderLevel | null {
  return levels.find((level) => level.productId === productId) ?? null;
}

/** A level as it is typed. */
interface LevelFields {
  minimum: string;
  usualOrder: string;
}

export function fieldsOf(level: ReorderLevel | null): LevelFields {
  return {
    minimum: decimalText(level?.minimumQuantity),
    usualOrder: decimalText(level?.reorderQuantity || null),
  };
}

/** The typed reorder level; null when the minimum is missing or a field is no number. */
export function readFields({ minimum, usualOrder }: LevelFields): Omit<ReorderLevel, 'productId'> | null {
  const minimumQuantity = parseDecimal(minimum);
  const order = parseDecimal(usualOrder);
  if (minimumQuantity === null || Number.isNaN(minimumQuantity) || Number.isNaN(order)) return null;
  // The server knows "none", but no order of nothing.
  return { minimumQuantity, reorderQuantity: order || null };
}

const LEVELS = '/api/v1/inventory/reorder-levels';

export function fetchReorderLevels(api: ApiClient, branchId: string): Promise<ReorderLevel[]> {
  return api.get(`${LEVELS}?branchId=${branchId}`);
}

export function saveReorderLevel(
  api: ApiClient,
  branchId: string,
  level: ReorderLevel,
): Promise<ReorderLevel> {
  return api.put(LEVELS, { branchId, ...level });
}

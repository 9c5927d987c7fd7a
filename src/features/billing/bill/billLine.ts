import type { ScanCartItem } from '@/devices/scanning/scanCart';
import { activePacks, defaultPack } from '@/features/catalog/products/pack';
import type { Product } from '@/features/catalog/products/product';
import { decimalText, parseDecimal } from '@/format/typed';
import { message, type MessageDescriptor } from '@/i18n/message';
import { newId } from '@/platform/newId';

import type { Bill } from './bill';
import type { AddedLine } from '../lineReview/orderedQuantity';

/** One line of a bill, as it was typed. It never changes: an edit puts a copy in its place. */
export interface BillLine {
  /** Names the line on this device; the server never sees it. */
  key: string;
  product: Product;
  /** Whether `quantity` counts packs or single base units. */
  mode: 'pack' | 'loose';
  /** Null when the product has no pack to sell. */
  packId: string | null;
  quantity: string;
  /** Percent; the empty text for none. */
  discount: string;
  /** The batch that was scanned; without one the server chooses. */
  batchId?: string | null;
  /** Who read the order, when it was not a person. */
  source?: 'Voice' | 'Prescription';
}

/** What a product starts with on a bill: one pack, the usual one unless another is named. */
export function newLine(product: Product, packId?: string): BillLine {
  return {
    key: newId(),
    product,
    mode: 'pack',
    packId: packId ?? defaultPack(activePacks(product))?.id ?? null,
    quantity: '1',
    discount: decimalText(product.defaultDiscountPercent || null),
  };
}

/** The line that one more pack of a product goes on. */
export function packLineOf(lines: Bill['lines'], product: Product, packId?: string): BillLine | undefined {
  return lines.find(
    (line) => line.mode === 'pack' && line.product.id === product.id && (!packId || line.packId === packId),
  );
}

/** Adds what was scanned. A pack whose batch was read is sold from that batch, on a line of its own. */
export function withScanned(lines: Bill['lines'], items: readonly ScanCartItem[]): Bill['lines'] {
  return items.reduce((before, { product, quantity, packId, batchId }) => {
    const line = batchId
      ? undefined
      : packLineOf(
          before.filter((other) => !other.batchId),
          product,
          packId,
        );
    if (!line) return [...before, { ...newLine(product, packId), quantity: String(quantity), batchId }];
    const raised = { ...line, quantity: quantityPlus(line.quantity, quantity) };
    return before.map((other) => (other === line ? raised : other));
  }, lines);
}

/** Lines that somebody has checked one by one: none of them joins another. */
export function checkedLines(items: readonly AddedLine[]): BillLine[] {
  return items.map(({ product, mode, packId, quantity, source = 'Voice' }) => {
    const line = newLine(product);
    return { ...line, mode, packId: packId ?? line.packId, quantity: String(quantity), source };
  });
}

/** The server keeps quantities to three decimals. */
const DECIMALS = 3;

/** What is wrong with a typed quantity; a blank one is still to be typed. */
export function quantityError(typed: string): MessageDescriptor | null {
  const quantity = parseDecimal(typed);
  return quantity === null || quantity > 0 ? null : message('billing.line.quantityError');
}

/** A typed quantity and some more; what is no number counts as nothing. */
export function quantityPlus(typed: string, more: number): string {
  return String(Number(((parseDecimal(typed) || 0) + more).toFixed(DECIMALS)));
}

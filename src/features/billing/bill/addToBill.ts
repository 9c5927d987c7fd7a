import type { ScanCartItem } from '@/devices/scanning/scanCart';
import type { Product } from '@/features/catalog/products/product';

import type { Bill } from './bill';
import { newLine, type BillLine } from './billLine';
import { quantityPlus } from './quantity';
import type { AddedLine } from '../lineReview/lineDraft';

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

import type { ScanCartItem } from '@/devices/scanning/scanCart';
import { activePacks, defaultPack } from '@/features/catalog/products/pack';
import type { Product } from '@/features/catalog/products/product';
import type { Rupees } from '@/format/money';
import { decimalText } from '@/format/typed';
import { newId } from '@/platform/newId';

import type { Bill, BillDelivery, BillLine } from './bill';
import { quantityPlus } from './quantity';
import type { AddedLine } from '../lineReview/orderedQuantity';

/** A new line of a bill: one pack of a product, the usual pack unless another one is named. */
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

/**
 * Puts one pack of a product on the bill: on the line that has it already, whose key is then given as
 * `raised`, else on a new line. A pack that was named by its barcode joins only packs of its own kind.
 */
export function withProduct(
  lines: Bill['lines'],
  product: Product,
  packId?: string,
): { lines: Bill['lines']; raised?: BillLine } {
  const line = packLineOf(lines, product, packId);
  if (!line) return { lines: [...lines, newLine(product, packId)] };
  const raised = { ...line, quantity: quantityPlus(line.quantity, 1) };
  return { lines: lines.map((other) => (other === line ? raised : other)), raised };
}

/** Adds what was scanned. A pack whose batch was read is sold from that batch, on a line of its own. */
export function withScanned(lines: Bill['lines'], items: readonly ScanCartItem[]): Bill['lines'] {
  return items.reduce((before, { product, quantity, packId, batchId }) => {
    const withoutBatch = before.filter((other) => !other.batchId);
    const line = batchId ? undefined : packLineOf(withoutBatch, product, packId);
    if (!line) return [...before, { ...newLine(product, packId), quantity: String(quantity), batchId }];
    const raised = { ...line, quantity: quantityPlus(line.quantity, quantity) };
    return before.map((other) => (other === line ? raised : other));
  }, lines);
}

/** The line to which another pack of a product can be added: a pack that is retired by now isn't sold any more. */
function packLineOf(lines: Bill['lines'], product: Product, packId?: string): BillLine | undefined {
  const isRetired = (id: string | null) => product.packs.some((pack) => pack.id === id && !pack.isActive);
  return lines.find(
    (line) =>
      line.mode === 'pack' &&
      line.product.id === product.id &&
      (!packId || line.packId === packId) &&
      !isRetired(line.packId),
  );
}

/** Adds products that were heard or read and then checked. Each gets a line of its own. */
export function withChecked(lines: Bill['lines'], items: readonly AddedLine[]): Bill['lines'] {
  const checked = items.map(({ product, mode, packId, quantity, source = 'Voice' }) => {
    const line = newLine(product);
    return { ...line, mode, packId: packId ?? line.packId, quantity: String(quantity), source };
  });
  return [...lines, ...checked];
}

/** A new delivery on a bill, with what the business usually charges for it. */
export function newDelivery(usualCharge: Rupees): BillDelivery {
  return { charge: decimalText(usualCharge || null) };
}

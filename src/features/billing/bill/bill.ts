import type { ScanCartItem } from '@/devices/scanning/scanCart';
import { activePacks, defaultPack } from '@/features/catalog/products/pack';
import type { Product } from '@/features/catalog/products/product';
import type { Customer } from '@/features/customers/customer';
import { decimalText } from '@/format/typed';
import { newId } from '@/platform/newId';

import { quantityPlus } from './quantity';
import type { SentSale } from './saleRequest';
import type { AddedLine } from '../lineReview/orderedQuantity';

/** One customer's purchase while it is put together. It never changes: an edit puts a copy in its place. */
export interface Bill {
  /** What the cashier calls it; no other open bill has the same. */
  number: number;
  lines: readonly BillLine[];
  /** Null for a walk-in sale. */
  customer: Customer | null;
  prescription: BillPrescription;
  /** Null until the cashier adds a delivery charge. */
  delivery: BillDelivery | null;
  /** Null for the business's own choice. */
  priceAt: PriceBasis | null;
  /** The idempotency key under which the bill is posted. Whatever arrives late finds its bill by it. */
  key: string;
  /** The sale as it was sent, while no answer says whether the bill is saved. */
  unanswered?: SentSale | null;
  /** Another sale was saved under the bill's key, and it may have been this one. */
  isDoubtful?: boolean;
}

/** One product on a bill, as it was typed. */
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

/** All as typed. */
export interface BillPrescription {
  doctorName: string;
  /** The doctor's registration number. */
  registration: string;
  patientName: string;
}

export interface BillDelivery {
  /** Rupees as typed. */
  charge: string;
}

export type PriceBasis = 'mrp' | 'sell';

export const NO_PRESCRIPTION: BillPrescription = { doctorName: '', registration: '', patientName: '' };

/** What an emptied bill holds. */
export const NOTHING_SOLD = {
  lines: [],
  customer: null,
  prescription: NO_PRESCRIPTION,
  delivery: null,
  priceAt: null,
  unanswered: null,
  isDoubtful: false,
} as const satisfies Partial<Bill>;

/** Whether there is nothing on the bill that somebody would miss. */
export function isBlank({ lines, customer, prescription, delivery }: Bill): boolean {
  return lines.length === 0 && !customer && !delivery && Object.values(prescription).every((text) => !text);
}

/** Whether the bill was sent to be saved, and nobody knows what became of it. */
export function mayBeSaved({ unanswered, isDoubtful }: Bill): boolean {
  return Boolean(unanswered) || Boolean(isDoubtful);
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

/**
 * Puts one pack of a product on the bill: one more on the line that has it already, which is answered as `raised`,
 * else on a line of its own. A pack that was named by its barcode joins only packs of its own kind.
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

function packLineOf(lines: Bill['lines'], product: Product, packId?: string): BillLine | undefined {
  return lines.find(
    (line) => line.mode === 'pack' && line.product.id === product.id && (!packId || line.packId === packId),
  );
}

/** Adds what was heard or read and then checked one by one: no such line joins another. */
export function withChecked(lines: Bill['lines'], items: readonly AddedLine[]): Bill['lines'] {
  const checked = items.map(({ product, mode, packId, quantity, source = 'Voice' }) => {
    const line = newLine(product);
    return { ...line, mode, packId: packId ?? line.packId, quantity: String(quantity), source };
  });
  return [...lines, ...checked];
}

/** A delivery begins with what the business usually charges for it, in rupees. */
export function newDelivery(usualCharge: number): BillDelivery {
  return { charge: decimalText(usualCharge || null) };
}

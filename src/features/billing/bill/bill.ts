import type { Product } from '@/features/catalog/products/product';
import type { Customer } from '@/features/customers/customer';

import type { SentSale } from './saleRequest';

/** One customer's purchase while it is put together. It never changes: an edit puts a copy in its place. */
export interface Bill {
  /** The number by which the cashier knows the bill; no other open bill has the same. */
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
  /** Tells the line apart on this device; the server never sees it. */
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

/** The details of a prescription as they are typed. */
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

/** The most lines that the server takes on a bill. */
export const MOST_LINES = 300;

export const NO_PRESCRIPTION: BillPrescription = { doctorName: '', registration: '', patientName: '' };

/** The fields of a bill that has just been emptied. */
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
export function isPerhapsSaved({ unanswered, isDoubtful }: Bill): boolean {
  return Boolean(unanswered) || Boolean(isDoubtful);
}

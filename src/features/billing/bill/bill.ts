import { newId } from '@/api/newId';
import type { Customer } from '@/features/customers/customer';

import type { BillLine } from './billLine';
import type { PaidSale } from './saleRequest';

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

export interface SentSale extends PaidSale {
  /** The lines of the bill that it was made of: what has come since isn't sold by it. */
  madeOf?: readonly BillLine[];
  /** When it was sent first, in milliseconds. */
  sentAt?: number;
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

export function newBill(number: number): Bill {
  return { number, ...NOTHING_SOLD, key: newId() };
}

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

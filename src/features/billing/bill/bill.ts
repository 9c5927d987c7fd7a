import { needsRegistration } from '@/features/catalog/products/schedules';
import type { Customer } from '@/features/customers/customer';
import { decimalText } from '@/format/typed';

import type { BillLine } from './billLine';
import type { SentSale } from './saleRequest';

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

/** The server takes no bill with more. */
export const MOST_LINES = 300;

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

/** A delivery begins with what the business usually charges for it, in rupees. */
export function newDelivery(usualCharge: number): BillDelivery {
  return { charge: decimalText(usualCharge || null) };
}

/** Whether there is nothing on the bill that somebody would miss. */
export function isBlank({ lines, customer, prescription, delivery }: Bill): boolean {
  return lines.length === 0 && !customer && !delivery && Object.values(prescription).every((text) => !text);
}

/** Whether the law wants to know who prescribed what is on the bill. */
export function needsPrescription({ lines }: Pick<Bill, 'lines'>): boolean {
  return lines.some(({ product }) => product.requiresPrescription);
}

/** Whether the law wants the doctor's registration number, too. */
export function billNeedsRegistration({ lines }: Pick<Bill, 'lines'>): boolean {
  return lines.some(({ product }) => needsRegistration(product));
}

/** Whether the prescription says all that its medicines need. */
export function isPrescriptionReady(bill: Pick<Bill, 'lines' | 'prescription'>): boolean {
  if (!needsPrescription(bill)) return true;
  const { doctorName, registration, patientName } = bill.prescription;
  const needed = billNeedsRegistration(bill)
    ? [doctorName, patientName, registration]
    : [doctorName, patientName];
  return needed.every((text) => text.trim());
}

/** The prescription's details are asked for when they are needed, and kept in sight once they are typed. */
export function showsPrescription(bill: Pick<Bill, 'lines' | 'prescription'>): boolean {
  return needsPrescription(bill) || Object.values(bill.prescription).some((text) => text.trim());
}

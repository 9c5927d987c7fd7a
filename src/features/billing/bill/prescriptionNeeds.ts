import type { Product } from '@/features/catalog/products/product';

import type { Bill, BillPrescription } from './bill';

/** Whether the law wants to know who prescribed what is on the bill. */
export function needsPrescription({ lines }: Pick<Bill, 'lines'>): boolean {
  return lines.some(({ product }) => product.requiresPrescription);
}

/** Whether the sale goes into a register that names the prescriber by registration number. */
export function needsRegistration({
  schedule,
  isNarcotic,
}: Pick<Product, 'schedule' | 'isNarcotic'>): boolean {
  return isNarcotic || schedule === 'ScheduleH1' || schedule === 'ScheduleX';
}

/** Whether the law wants the doctor's registration number, too. */
export function billNeedsRegistration({ lines }: Pick<Bill, 'lines'>): boolean {
  return lines.some(({ product }) => needsRegistration(product));
}

/** The details of the prescription that its medicines still need, in the order in which they are asked for. */
export function missingDetails(bill: Pick<Bill, 'lines' | 'prescription'>): (keyof BillPrescription)[] {
  if (!needsPrescription(bill)) return [];
  const needed = billNeedsRegistration(bill) ? REGISTERED : NAMES;
  return needed.filter((detail) => !bill.prescription[detail].trim());
}

const NAMES = ['doctorName', 'patientName'] as const;
const REGISTERED = ['doctorName', 'registration', 'patientName'] as const;

/** Whether the prescription says all that its medicines need. */
export function isPrescriptionReady(bill: Pick<Bill, 'lines' | 'prescription'>): boolean {
  return missingDetails(bill).length === 0;
}

/** The prescription's details are asked for when they are needed, and kept in sight once they are typed. */
export function showsPrescription(bill: Pick<Bill, 'lines' | 'prescription'>): boolean {
  return needsPrescription(bill) || Object.values(bill.prescription).some((text) => text.trim());
}

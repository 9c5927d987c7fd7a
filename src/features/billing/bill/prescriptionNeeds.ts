import type { Product } from '@/features/catalog/products/product';

import type { Bill } from './bill';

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

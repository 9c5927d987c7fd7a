import type { Product } from '@/features/catalog/products/product';

import type { Bill, BillPrescription } from './bill';

/** Whether a bill holds a medicine that is sold only on prescription. */
export function needsPrescription({ lines }: Pick<Bill, 'lines'>): boolean {
  return lines.some(({ product }) => product.requiresPrescription);
}

/** Whether a medicine goes into a register that names the doctor by registration number. */
export function needsRegistration({
  schedule,
  isNarcotic,
}: Pick<Product, 'schedule' | 'isNarcotic'>): boolean {
  return isNarcotic || schedule === 'ScheduleH1' || schedule === 'ScheduleX';
}

/** Whether a bill needs the doctor's registration number, too. */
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

/**
 * Whether the prescription card shows: when its details are needed, and as long as something is typed there.
 */
export function showsPrescription(bill: Pick<Bill, 'lines' | 'prescription'>): boolean {
  return needsPrescription(bill) || Object.values(bill.prescription).some((text) => text.trim());
}

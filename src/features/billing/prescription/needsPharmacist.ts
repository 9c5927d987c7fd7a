import { PRESCRIPTION_SCHEDULES } from '@/features/catalog/products/schedules';

interface ReadProduct {
  schedule?: string | null;
  pharmacistConfirmationRequired?: boolean;
}

/** Whether a pharmacist must confirm a product that was read from a prescription. */
export function needsPharmacist(item: ReadProduct | null | undefined): boolean {
  const isScheduled = PRESCRIPTION_SCHEDULES.includes(item?.schedule ?? '');
  return isScheduled || Boolean(item?.pharmacistConfirmationRequired);
}

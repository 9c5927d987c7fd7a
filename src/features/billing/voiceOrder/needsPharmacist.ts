import { PRESCRIPTION_SCHEDULES } from '@/features/catalog/products/schedules';

/** Whether a pharmacist must confirm a product that was only heard. */
export function needsPharmacist(product: { schedule?: string | null } | null | undefined): boolean {
  return PRESCRIPTION_SCHEDULES.includes(product?.schedule ?? '');
}

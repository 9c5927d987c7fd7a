import { SCHEDULES, type Schedule } from '@/features/catalog/products/schedules';
import { t } from '@/i18n/translate';

import type { ReadingLine, WrittenQuantity } from './reading';

/** "10 tablets", with a word when the server worked it out itself. */
export function writtenQuantity({ value, unit, source }: WrittenQuantity): string {
  const count = value ?? 0;
  const word = unit && t(`prescriptions.units.${unit as 'unit'}`, { count, defaultValue: unit });
  const quantity = word ? `${count} ${word}` : String(count);
  return source === 'Calculated' ? t('prescriptions.quantity.calculated', { quantity }) : quantity;
}

/** What the prescription says about a medicine: "500 mg · 1-0-1 · 5 days · 10 tablets". */
export function lineSummary({ strength, dose, duration, quantity }: ReadingLine): string {
  const days = duration?.value != null && `${duration.value} ${duration.unit ?? ''}`.trim();
  const written = quantity?.value != null && writtenQuantity(quantity);
  return [strength?.text, dose?.pattern || dose?.text, duration?.text || days, written]
    .filter(Boolean)
    .join(' · ');
}

/** "Schedule H1". */
export function scheduleLabel(item: { schedule?: string | null } | null | undefined): string {
  const schedule = item?.schedule ?? '';
  return SCHEDULES[schedule as Schedule] ?? schedule;
}

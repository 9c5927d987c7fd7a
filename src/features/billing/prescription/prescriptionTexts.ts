import { ApiError } from '@/api/ApiError';
import { formMessage } from '@/api/formErrors';
import { SCHEDULES, type Schedule } from '@/features/catalog/products/schedules';
import { t } from '@/i18n/translate';

import type { ReadingLine, WrittenQuantity } from './prescriptionReading';

/** "10 tablets", marked when the server has worked it out itself. */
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

/** The name of a medicine's schedule, "Schedule H1". */
export function scheduleLabel(item: { schedule?: string | null } | null | undefined): string {
  const schedule = item?.schedule ?? '';
  return SCHEDULES[schedule as Schedule] ?? schedule;
}

const ABOUT_AI = [
  'prescription.ai_not_configured',
  'prescription.ai_unavailable',
  'prescription.image_reading_disabled',
];

/** Why there is no photo, by the error code of the device. */
export function captureFailure(code: string | undefined): string {
  const defaultValue = t('prescriptions.capture.recognition_failed');
  return t(`prescriptions.capture.${code as 'recognition_failed'}`, { defaultValue });
}

/** Why a photo was not read. */
export function readFailure(error: Error): string {
  const { status, code = '' } = error instanceof ApiError ? error : new ApiError({});
  if (status === 413) return t('prescriptions.errors.tooLarge');
  if (code === 'prescription.no_text') return t('prescriptions.errors.noText');
  const message = formMessage(error);
  if (ABOUT_AI.includes(code)) return t('prescriptions.errors.withoutAi', { message });
  return message || t('prescriptions.errors.readFailed');
}

/*
 * Turns failures of the device and of the reading into translated messages, going from the
 * specific to the general.
 */
import { ApiError } from '@/api/ApiError';
import { formMessage } from '@/api/formErrors';
import { t } from '@/i18n/translate';

const ABOUT_AI = [
  'prescription.ai_not_configured',
  'prescription.ai_unavailable',
  'prescription.image_reading_disabled',
];

/** Why there is no photo, by the code with which the device refused. */
export function captureFailure(code: string | undefined): string {
  // Used when the code is missing or has no text of its own.
  const defaultValue = t('prescriptions.capture.recognition_failed');
  return t(`prescriptions.capture.${code as 'recognition_failed'}`, { defaultValue });
}

/** Why a photo was not read. */
export function readFailure(error: Error): string {
  // Any other error is checked as an empty ApiError, while its message below still comes from the
  // original.
  const { status, code = '' } = error instanceof ApiError ? error : new ApiError({});
  if (status === 413) return t('prescriptions.errors.tooLarge');
  if (code === 'prescription.no_text') return t('prescriptions.errors.noText');
  const message = formMessage(error);
  if (ABOUT_AI.includes(code)) return t('prescriptions.errors.withoutAi', { message });
  return message || t('prescriptions.errors.readFailed');
}

import { localizeError, localizeValidation } from '@/i18n/localizeError';
import { t } from '@/i18n/translate';

import { ApiError } from './ApiError';

type Failure = Error | null | undefined;

/** What to say above a form that could not be saved. */
export function formMessage(error: Failure): string | null {
  if (!error) return null;
  if (!(error instanceof ApiError)) return error.message;
  if (error.code === 'validation_failed') return t('common.form.fieldsNeedAttention');
  return localizeError(error.code, error.detail, error.problem.values) || error.message;
}

/** What to say under each field, by the field's path as the form names it. */
export function fieldErrors(error: Failure): Record<string, string | undefined> {
  if (!(error instanceof ApiError)) return {};
  const { code, detail, errors, problem } = error;
  return Object.fromEntries(
    Object.entries(errors).map(([path, [first]]) => [
      path.charAt(0).toLowerCase() + path.slice(1),
      localizeValidation(localizeError(code, first, first === detail ? problem.values : undefined)),
    ]),
  );
}

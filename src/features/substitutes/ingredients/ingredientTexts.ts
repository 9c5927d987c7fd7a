/*
 * Joins aliases into one translated line, or gives null for none.
 */
import { t } from '@/i18n/translate';

import type { Ingredient } from './ingredient';

export function aliasesText({ aliases }: Pick<Ingredient, 'aliases'>): string | null {
  return aliases.length > 0 ? t('substitutes.data.aliases', { names: aliases.join(', ') }) : null;
}

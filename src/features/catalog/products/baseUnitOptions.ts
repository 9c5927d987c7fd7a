import type { Translate } from '@/i18n/translate';

import { BASE_UNITS } from './baseUnits';

/** The units for a choice. Their names come later than the units, which a browser knows from the start. */
export function baseUnitOptions(t: Translate) {
  return BASE_UNITS.map((value) => ({ value, label: t(`catalog.baseUnits.${value}`) }));
}

import { localizeWord } from '@/i18n/serverWords';
import { t } from '@/i18n/translate';

import type { BaseUnit } from './baseUnits';
import type { ProductPack } from './pack';

/** "tablet" or "tablets". Everything but exactly one takes the plural, half a tablet too. */
export function unitWord(unit: string | null | undefined, plural = false): string {
  const known = (unit || 'unit') as BaseUnit | 'unit';
  const defaultValue = `${known.toLowerCase()}${plural ? 's' : ''}`;
  return t(`catalog.units.${known}`, { count: plural ? 2 : 1, defaultValue });
}

/** A pack with its content: "Strip (10 tablets)". */
export function describePack(
  { name, unitsPerPack }: Pick<ProductPack, 'name' | 'unitsPerPack'>,
  baseUnit: string | null | undefined,
): string {
  const unit = unitWord(baseUnit, unitsPerPack !== 1);
  return t('catalog.packLabel', { name: localizeWord('packName', name), count: unitsPerPack, unit });
}

import { uncapitalized } from '@/format/words';
import { labelTable } from '@/i18n/labelTable';
import type { Translate } from '@/i18n/translate';

const BANDS = [
  'NotDeclared',
  'UpTo150Lakh',
  'Above150LakhUpTo5Crore',
  'Above5CroreUpTo10Crore',
  'Above10CroreUpTo20Crore',
  'Above20Crore',
] as const;

/** What the business declares to turn over in a year; what GST asks of its bills follows from it. */
export type TurnoverBand = (typeof BANDS)[number];

export const TURNOVER_BANDS = labelTable(BANDS, (band) => `setup.turnover.${uncapitalized(band)}`);

export function turnoverOptions(t: Translate) {
  return BANDS.map((value) => ({ value, label: t(`setup.turnover.${uncapitalized(value)}`) }));
}

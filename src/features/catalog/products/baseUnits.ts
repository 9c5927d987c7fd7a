import type { IconName } from '@/components/display/icons';
import type { Translate } from '@/i18n/translate';

/** The units in which stock is counted and sold loose, in the order in which they are offered. */
export const BASE_UNIT_ICONS = {
  Tablet: 'pill',
  Capsule: 'pill',
  Piece: 'cube-outline',
  Bottle: 'bottle-tonic-outline',
  Tube: 'lotion-outline',
  Vial: 'flask-outline',
  Ampoule: 'needle',
  Sachet: 'sack',
  Millilitre: 'water-outline',
  Gram: 'scale',
} as const satisfies Record<string, IconName>;

export type BaseUnit = keyof typeof BASE_UNIT_ICONS;

export const BASE_UNITS = Object.keys(BASE_UNIT_ICONS) as BaseUnit[];

export function baseUnitOptions(t: Translate) {
  return BASE_UNITS.map((value) => ({ value, label: t(`catalog.baseUnits.${value}`) }));
}

const UNIT_WORDS = { Tablet: /\btab(let)?s?\b/, Capsule: /\bcap(sule)?s?\b/ };

/** What a product is counted in, as far as its texts say only one thing. */
export function baseUnitFrom(...texts: (string | null | undefined)[]): 'Tablet' | 'Capsule' | null {
  const says = (word: RegExp) => texts.some((text) => word.test((text ?? '').toLowerCase()));
  const isTablet = says(UNIT_WORDS.Tablet);
  if (isTablet === says(UNIT_WORDS.Capsule)) return null;
  return isTablet ? 'Tablet' : 'Capsule';
}

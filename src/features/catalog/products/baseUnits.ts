import type { IconName } from '@/components/display/icons';
import { labelTable } from '@/i18n/labelTable';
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

const UNITS = Object.keys(BASE_UNIT_ICONS) as BaseUnit[];

export const BASE_UNITS = labelTable(UNITS, (unit) => `catalog.baseUnits.${unit}`);

export function baseUnitOptions(t: Translate) {
  return UNITS.map((value) => ({ value, label: t(`catalog.baseUnits.${value}`) }));
}

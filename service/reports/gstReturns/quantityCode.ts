import type { BaseUnit } from '@/features/catalog/products/baseUnits';

const CODES: Record<BaseUnit, string> = {
  Tablet: 'TBS-TABLETS',
  Capsule: 'NOS-NUMBERS',
  Piece: 'PCS-PIECES',
  Bottle: 'BTL-BOTTLES',
  Tube: 'TUB-TUBES',
  Vial: 'NOS-NUMBERS',
  Ampoule: 'NOS-NUMBERS',
  Sachet: 'PAC-PACKS',
  Millilitre: 'MLT-MILILITRE',
  Gram: 'GMS-GRAMMES',
};

/** The tax office's code for a unit, such as "TBS-TABLETS"; a service has "NA". */
export function quantityCode(unit?: BaseUnit): string {
  return unit ? CODES[unit] : 'NA';
}
